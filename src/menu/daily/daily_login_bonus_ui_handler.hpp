#pragma once

#include <vector>

#include "engine/single.hpp"
#include "engine/ui/lists.hpp"
#include "engine/ui/widget.hpp"

class DailyRewardItem;

/// The calendar of daily rewards in front of the main menu: one page for each week, and buttons for missed days.
class DailyLoginBonusUIHandler : public engine::Single<DailyLoginBonusUIHandler> {
 public:
  /// Opens the calendar, unless the player has claimed or closed it today. It stays closed on a player's first day.
  void ShowUI();
  void OnClose();
  bool isVisible() const { return DailyRewardScreen.isShown(); }

  /// Called when the player presses today's reward.
  void claim(DailyRewardItem& tile);
  void OnWatchAdAndClaim();
  /// Begins a new calendar, after asking the player.
  void OnClickClaim();

 private:
  void wake() override;

  void ShowRewardScreen();
  void HideRewardScreen();
  void refresh();
  void SetupAllContainers();
  /// Turns to the page with today's reward.
  void SetCounter();
  void showWeek(int week);
  engine::Routine DisplayAndAnimate(DailyRewardItem& tile);
  engine::Routine flyCoins(engine::vec2 from, engine::ui::Sprite sprite);
  engine::Routine AddCoins(int amount);
  engine::Routine claimMissed();
  engine::Routine tellThatNoVideoCame();

  engine::ui::Widget& DailyRewardScreen = widget<engine::ui::Widget>("dailyRewardScreen");
  engine::ui::Pager& content = widget<engine::ui::Pager>("weeks");
  std::vector<engine::ui::Widget*> dots = widgets<engine::ui::Widget>("dot");
  engine::ui::Widget& resetButton = widget<engine::ui::Widget>("startAgain");
  engine::ui::Widget& watchAdButton = widget<engine::ui::Widget>("watchVideo");
  std::vector<engine::ui::Image*> flyingCoins = widgets<engine::ui::Image>("flyingCoin");
  /// Lies over the menu for a moment after the calendar has closed by itself, and takes the press that was to close it.
  engine::ui::Widget& afterClosing = widget<engine::ui::Widget>("afterClosing");
  engine::RoutineHandle claiming;
};
