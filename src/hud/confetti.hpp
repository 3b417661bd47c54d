#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Lets the widgets "flake" below it flutter down the screen, again and again.
class Confetti : public engine::Component {
 private:
  struct Flake {
    engine::ui::Widget* widget;
    /// Where the flake starts, in screen widths and heights. All start above the upper edge.
    engine::vec2 from;
    /// Screen heights a second.
    float speed;
    /// Radians a second.
    float spin;
  };

  void wake() override;
  void update() override;

  std::vector<Flake> flakes;
  float age = 0;
};
