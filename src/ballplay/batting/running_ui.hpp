#pragma once

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

class Player;

/// The buttons with which the user runs, turns back and dives.
class RunButtons : public engine::Single<RunButtons> {
 public:
  engine::ui::Widget& panel = widget<engine::ui::Widget>("panel");
  /// Holds the buttons of the plain and of the boosted run.
  engine::ui::Widget& runs = widget<engine::ui::Widget>("runs");
  engine::ui::Button& cancel = widget<engine::ui::Button>("cancel");
  engine::ui::Button& dive = widget<engine::ui::Button>("dive");
  engine::ui::Widget& board = widget<engine::ui::Widget>("board");

 private:
  void wake() override;
  void start() override;
};

/// A small pitch seen from the side, with both batsmen on it. It fades as the camera closes in on stumps that may be
/// broken, since that picture has people in every corner.
class RunningUI : public engine::Component {
 public:
  /// Where a point of the ground lies on the board, from its middle: x right, y down.
  static engine::vec2 place(engine::vec3 ground);

 private:
  struct Icon {
    engine::ui::Image& image;
    float x = 0;
  };
  void update() override;
  static void draw(Icon& icon, const Player* batsman);

  engine::ui::Widget& board = dynamic_cast<engine::ui::Widget&>(object);
  Icon batsman{widget<engine::ui::Image>("batsman")};
  Icon runner{widget<engine::ui::Image>("runner")};
};
