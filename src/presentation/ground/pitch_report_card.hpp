#pragma once

#include "engine/ui/controls.hpp"

/// Shows the captains the stadium, the pitch and the weather before the toss.
class PitchReportCard : public engine::Component {
 private:
  void start() override;

  engine::ui::Image& pitchType = widget<engine::ui::Image>("pitchType");
  engine::ui::Image& weatherType = widget<engine::ui::Image>("weatherType");
  engine::ui::Text& stadiumNameText = widget<engine::ui::Text>("stadiumNameText");
  engine::ui::Text& pitchTypeText = widget<engine::ui::Text>("pitchTypeText");
  engine::ui::Text& weatherText = widget<engine::ui::Text>("weatherText");
};
