#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "hud/standstill.hpp"

/// Lets the computer play some overs, or the rest of the innings or the day, after the user has watched a video.
class AutoPlayScreen : public engine::Single<AutoPlayScreen> {
 public:
  bool isVisible() const { return parentPanel.isShown(); }
  void show();
  void hide();
  void autoPlay10Button();
  void autoPlayDayButton();
  /// Returns to the pause screen.
  void backButton();

 private:
  void wake() override;
  void offer(const std::string& question, std::string_view spot, int overs, bool tillEnd);
  void simulate(int overs, bool tillEnd);

  Widget& parentPanel = widget<Widget>("parentPanel");
  engine::ui::Image& countryFlag1 = widget<engine::ui::Image>("countryFlag1");
  engine::ui::Image& countryFlag2 = widget<engine::ui::Image>("countryFlag2");
  engine::ui::Text& countryText1 = widget<engine::ui::Text>("countryText1");
  engine::ui::Text& countryText2 = widget<engine::ui::Text>("countryText2");
  engine::ui::Button& autoPlay10ButtonGO = widget<engine::ui::Button>("autoPlay10Button");
  engine::ui::Button& autoPlayDayButtonGO = widget<engine::ui::Button>("autoPlayDayButton");

  std::optional<Standstill> standstill;
  // The overs that each of the two buttons offers.
  int _10 = 10;
  int oversRemainingInDay = 0;
};
