#pragma once

#include "engine/ui/widget.hpp"

/// Shows what awaits both sides: how many wickets they have, and how hard the match is.
class PitchReportUI : public engine::Component {
 public:
  void PitchReportsUI();

 private:
  void start() override { PitchReportsUI(); }

  engine::ui::Widget& _wicketAvailable = widget<engine::ui::Widget>("_wicketAvailable");
  engine::ui::Widget& _difficulty = widget<engine::ui::Widget>("_difficulty");
};
