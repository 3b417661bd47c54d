#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "contests/cash_league_api_handler.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "shell/widgets/timer_ui.hpp"

/// The boards that add up a week and a month.
class WeeklyMonthlyContestScreen : public engine::Single<WeeklyMonthlyContestScreen> {
 public:
  using Widget = engine::ui::Widget;
  using Text = engine::ui::Text;

  /// Fetches both where they are missing or have grown old.
  void CallWeeklyMonthlyAPIs();
  void pointPoolData();
  static void ResetLastRefresh();
  void OnWeeklyBttnClick() { showPeriod(true); }
  void OnMonthlyBttnClick() { showPeriod(false); }
  void onFAQBttnCLick();
  void onCLickCloseBttn();
  void onPointListBttnClick();
  void onPointListCloseBttnClick();
  static bool LoadLeaderboard(float lastLoadedAt);
  void ZCLLeaderboardApiCall(const std::string& leaderboardID, int contestId, const std::string& contestName,
                             bool isWeeklyLeaderboard);

 private:
  struct Period {
    Widget &content, &userRow;
    Text& noBoard;
    engine::ui::Button& tab;
  };

  void wake() override;
  void start() override;
  void refresh(bool isWeekly);
  void showPeriod(bool isWeekly);
  void initData(const CashLeagueLeaderboard& board, const Period& period);
  void everyUpdate();
  static void tellNone(const Period& period, std::string_view why);

  Period weekly{widget<Widget>("weeklyLeaderboardContent"), widget<Widget>("userWeeklyLeaderboardData"),
                widget<Text>("weeklyNoLeaderboard"), widget<engine::ui::Button>("weeklyTab")};
  Period monthly{widget<Widget>("monthlyLeaderboardContent"), widget<Widget>("userMonthlyLeaderboardData"),
                 widget<Text>("monthlyNoLeaderboard"), widget<engine::ui::Button>("monthlyTab")};
  Widget& prizeContentObject = widget<Widget>("prizeContent");
  Widget& pointContentObject = widget<Widget>("pointContent");
  Text& poolPrizeTitleText = widget<Text>("poolPrizeTitle");
  Text& poolTotalPrizeText = widget<Text>("poolTotalPrize");
  Widget& infoPanel = widget<Widget>("infoPanel");
  Widget& pointInfoPanel = widget<Widget>("pointInfoPanel");
  Text& endInTimeText = widget<Text>("endInTime");
  Widget& dailyTimer = widget<Widget>("dailyTimer");
  /// Ticks, UTC.
  std::int64_t validTo = 0;
};

/// Who leads the week and the month, on the first screen.
class WeeklyMonthlyDashboardTabHandler : public engine::Single<WeeklyMonthlyDashboardTabHandler> {
 public:
  void GenerateTabData(bool calledFromAPI);
  void SetData(const std::vector<LeaderboardDataItem>& rows, bool isWeekly);

 private:
  void enable() override { GenerateTabData(false); }
  void showState(bool isWeekly);

  bool hasAnswer = false;
  engine::ui::Button& weeklyMonthlyTab = dynamic_cast<engine::ui::Button&>(object);
  std::array<engine::Object*, 2> weeklyMonthlyObjects{&object.need("weekly"), &object.need("monthly")};
};
