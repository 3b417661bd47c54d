#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

struct LiveActiveContest;

/// The contests' screens in the menu: one of its four panels shows, and while they are open it asks for news. Whatever
/// needs the contest login goes through its gate.
class ZCLDashboard : public engine::Single<ZCLDashboard> {
 public:
  using Widget = engine::ui::Widget;

  /// Made at first use, below the menu.
  static ZCLDashboard& open();

  /// A prize reply has arrived since the contests opened.
  bool calledOnce = false;
  /// When the last one came, by the server's time.
  std::int64_t LastRewardRefreshTime = 0;
  Widget& CampaignScreen = widget<Widget>("CampaignScreen");
  Widget& ContestScreen = widget<Widget>("ContestScreen");
  Widget& ContestInfoPanel = widget<Widget>("ContestInfoPanel");
  Widget& WeeklyMonthyScreenPanel = widget<Widget>("WeeklyMonthyScreenPanel");

  /// Opens the mode.
  void EnableCampaignScreen();
  void EnableContestScreen() { showOnly(ContestScreen); }
  void EnableContestInfoScreen(const std::shared_ptr<LiveActiveContest>& contest);
  void EnableWeeklyMonthlyScreen();

  void OnBackFromCampaignScreen();
  void OnBackFromContestScreen();
  void OnBackFromContestInfoScreen();
  void OnBackFromWeeklyMonthlyScreen() { OnBackFromContestScreen(); }

  void UserContestPopUp();
  static void CallWeeklyMonthlyAPIs();

  /// Runs `target` once the player is logged in to the contests; he is asked to sign in where he must. `location` is
  /// told to the analytics.
  static void withLogin(std::string_view location, std::function<void()> target);

 private:
  void wake() override;
  void showOnly(Widget& panel);
  void _EnableContestInfo();
  void _OnClickMonthlyWeekly();

  std::shared_ptr<LiveActiveContest> _selectedContest;
};
