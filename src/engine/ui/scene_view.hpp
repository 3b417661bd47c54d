#pragma once

#include "engine/ui/widget.hpp"

namespace engine::ui {

/// A window to the scene: what the cameras show at its place is seen there, also over other screens.
class SceneView : public Widget {
 public:
  using Widget::Widget;

  /// Its place as cameras have it: left, bottom, width and height as shares of the picture.
  vec4 viewport() const;
  void draw(Painter& painter, const Rect& own) const override;
};

}  // namespace engine::ui
