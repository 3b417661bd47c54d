#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Shows the current contest on the pause screen, in place of the match's score.
class ZCLPauseInfo : public engine::Component {
 public:
  void Init();

 private:
  void enable() override { Init(); }

  engine::ui::Widget& status = widget<engine::ui::Widget>("status");
  engine::ui::Widget& card = widget<engine::ui::Widget>("contestCard");
  engine::ui::Image& image = widget<engine::ui::Image>("contestImage");
  engine::ui::Text& title = widget<engine::ui::Text>("contestTitle");
  engine::ui::Text& info = widget<engine::ui::Text>("contestInfo");
};
