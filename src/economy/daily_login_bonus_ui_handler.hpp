#pragma once

#include <vector>

#include "engine/single.hpp"
#include "engine/ui/lists.hpp"
#include "engine/ui/widget.hpp"

class DailyRewardItem;

/// The calendar over the main menu: a page for each week, and what can be done about missed days.
class DailyLoginBonusUIHandler : public engine::Single<DailyLoginBonusUIHandler> {
 public:
  /// Opens once a day, and never on a player's first.
  void ShowUI();
  void OnClose();
  bool isVisible() const { return DailyRewardScreen.isShown(); }

  /// The player has pressed the day on offer.
  void claim(DailyRewardItem& tile);
  void OnWatchAdAndClaim();
  /// Begins a new calendar, after a question.
  void OnClickClaim();

 private:
  void wake() override;

  void ShowRewardScreen();
  void HideRewardScreen();
  void refresh();
  void SetupAllContainers();
  /// Turns to the week of the day on offer.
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
  engine::RoutineHandle claiming;
};
