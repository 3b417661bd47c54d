#pragma once

#include "engine/component.hpp"

/// A ball that is shown as a marker in the scene. Whoever takes it away notes why, in order to bring it back.
class BallUI3d : public engine::Component {
 public:
  static engine::Ref<BallUI3d> ball;

  bool deactivatedFromPause = false;
  bool deactivatedFromFieldView = false;

  bool isVisible() const { return object.isActive(); }

 private:
  void wake() override { ball = this; }
};
