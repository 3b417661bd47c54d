#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Lets the widgets "flake" below it flutter down the screen, again and again.
class Confetti : public engine::Component {
 private:
  struct Flake {
    engine::ui::Widget* widget;
    /// Where it sets out, in screens: all begin above the upper edge.
    engine::vec2 from;
    /// Screens a second.
    float speed;
    /// Radians a second.
    float spin;
  };

  void wake() override;
  void update() override;

  std::vector<Flake> flakes;
  float age = 0;
};
