#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Shows the current contest on the pause screen, in place of the match's score.
class ZCLPauseInfo : public engine::Component {
 public:
  void Init();

 private:
  void enable() override { Init(); }

  Widget& status = widget<Widget>("status");
  Widget& card = widget<Widget>("contestCard");
  Image& image = widget<Image>("contestImage");
  Text& title = widget<Text>("contestTitle");
  Text& info = widget<Text>("contestInfo");
};
