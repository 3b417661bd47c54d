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

  Widget& DailyRewardScreen = widget<Widget>("dailyRewardScreen");
  engine::ui::Pager& content = widget<engine::ui::Pager>("weeks");
  std::vector<Widget*> dots = widgets<Widget>("dot");
  Widget& resetButton = widget<Widget>("startAgain");
  Widget& watchAdButton = widget<Widget>("watchVideo");
  std::vector<Image*> flyingCoins = widgets<Image>("flyingCoin");
  /// Lies over the menu for a moment after the calendar has closed by itself, and takes the press that was to close it.
  Widget& afterClosing = widget<Widget>("afterClosing");
  engine::RoutineHandle claiming;
};
