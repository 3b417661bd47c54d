#pragma once

#include <string>

#include "engine/graphics/renderer.hpp"

namespace engine {

/// A text that stands in the world, such as a distance beside a ball or a name over a player.
class Caption : public Renderer {
 public:
  std::string text;
  float height = 0.5f;  // height of a line in metres
  Color color{1};
  bool facesCamera = true;
  bool onTop = false;

  Bounds boundsAt(const Pose& place) const override;
  void addTo(DrawList& list) const override;

  void configure(const Attributes& attributes) override;

 private:
  mutable MaterialPtr material_;
  mutable std::string drawnText_;
};

}  // namespace engine
