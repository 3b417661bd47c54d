#include "contests/weekly_monthly_contest_screen.hpp"

#include <algorithm>
#include <cmath>
#include <limits>

#include "contests/cash_league_contest_handler.hpp"
#include "contests/cl_login_manager.hpp"
#include "contests/contest_config.hpp"
#include "contests/contest_countdown.hpp"
#include "contests/contest_rows.hpp"
#include "contests/server_time.hpp"
#include "contests/zcl_loading_screen.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(WeeklyMonthlyContestScreen, action(&WeeklyMonthlyContestScreen::OnWeeklyBttnClick),
                 action(&WeeklyMonthlyContestScreen::OnMonthlyBttnClick),
                 action(&WeeklyMonthlyContestScreen::onFAQBttnCLick),
                 action(&WeeklyMonthlyContestScreen::onCLickCloseBttn),
                 action(&WeeklyMonthlyContestScreen::onPointListBttnClick),
                 action(&WeeklyMonthlyContestScreen::onPointListCloseBttnClick))
ENGINE_COMPONENT(WeeklyMonthlyDashboardTabHandler)

namespace {

constexpr std::string_view kInactive = "This contest is currently inactive.\nPlease Check back later.";
constexpr float kNever = std::numeric_limits<float>::max();

CashLeagueContestHandler& contests() { return *CashLeagueContestHandler::instance; }
CashLeagueApiHandler& client() { return CashLeagueApiHandler::getInstance(); }

CashLeagueContestHandler::Contest currentOf(bool isWeekly) {
  const auto& list = isWeekly ? contests().liveWeeklyContestList : contests().liveMonthlyContestList;
  return list.empty() ? nullptr : list.front();
}
std::shared_ptr<CashLeagueLeaderboard>& boardOf(bool isWeekly) {
  auto& both = client().weeklyMonthlyLeaderBoard;
  return isWeekly ? both.weeklyLeaderboard : both.monthlyLeaderboard;
}
const std::vector<LeaderboardDataItem>& rowsOf(bool isWeekly) {
  return boardOf(isWeekly)->Result->payload->leaderboardData;
}
std::string refreshKey(bool isWeekly) {
  return (isWeekly ? "WeeklyLeaderboardRefreshTime_" : "MonthlyLeaderboardRefreshTime_12_") +
         contests().profile().userID;
}

}  // namespace

void WeeklyMonthlyContestScreen::wake() {
  CLLoginManager::instance->OnLoginComplete.join(*this, [this](const auto&) {
    CallWeeklyMonthlyAPIs();
    pointPoolData();
  });
}

void WeeklyMonthlyContestScreen::start() {
  pointPoolData();
  client().weeklyMonthlyLeaderBoard = {};
}

void WeeklyMonthlyContestScreen::ResetLastRefresh() {
  for (const bool isWeekly : {false, true}) engine::preferences::set(refreshKey(isWeekly), kNever);
}

bool WeeklyMonthlyContestScreen::LoadLeaderboard(float lastLoadedAt) {
  return std::abs(lastLoadedAt - static_cast<float>(engine::time::now())) >
         ContestConfig::get().zclMonthlyWeeklyLeaderboardRefreshTime;
}

void WeeklyMonthlyContestScreen::CallWeeklyMonthlyAPIs() {
  refresh(true);
  refresh(false);
  if (WeeklyMonthlyDashboardTabHandler::instance) WeeklyMonthlyDashboardTabHandler::instance->GenerateTabData(false);
}

void WeeklyMonthlyContestScreen::refresh(bool isWeekly) {
  const auto contest = currentOf(isWeekly);
  if (!contest || !CLLoginManager::instance->isUserLoggedInCL) return tellNone(isWeekly ? weekly : monthly, kInactive);
  const bool isKnown =
      !rowsOf(isWeekly).empty() && !LoadLeaderboard(engine::preferences::getFloat(refreshKey(isWeekly), kNever));
  if (!isKnown)
    return ZCLLeaderboardApiCall(contest->leaderboardID, contest->contestID, contest->contestName, isWeekly);
  if (isWeekly) OnWeeklyBttnClick();
}

void WeeklyMonthlyContestScreen::ZCLLeaderboardApiCall(const std::string& leaderboardID, int contestId,
                                                       const std::string& contestName, bool isWeekly) {
  const Period& period = isWeekly ? weekly : monthly;
  const auto take = [this, isWeekly, &period](const std::shared_ptr<CashLeagueLeaderboard>& board) {
    if (!board) return tellNone(period, kInactive);
    boardOf(isWeekly) = board;
    engine::preferences::set(refreshKey(isWeekly), static_cast<float>(engine::time::now()));
    OnWeeklyBttnClick();
    if (WeeklyMonthlyDashboardTabHandler::instance) WeeklyMonthlyDashboardTabHandler::instance->GenerateTabData(true);
  };
  const auto fail = [&period](const ZCLError& error) {
    if (!error.isError) return;
    tellNone(period, error.errorCode == 295 ? kInactive : "Could not fetch data, \nPlease Check back later.");
  };
  run(client().CashLeagueLeaderboard(contestName, contestId, "10", leaderboardID, contests().user(), take, fail),
      engine::WhenHidden::goesOn);
}

void WeeklyMonthlyContestScreen::tellNone(const Period& period, std::string_view why) { period.noBoard.text = why; }

void WeeklyMonthlyContestScreen::showPeriod(bool isWeekly) {
  const Period &shown = isWeekly ? weekly : monthly, &hidden = isWeekly ? monthly : weekly;
  for (const Period* period : {&shown, &hidden}) {
    const bool isShown = period == &shown;
    period->tab.selected = isShown;
    for (Widget* part : {&period->content, &period->userRow, static_cast<Widget*>(&period->noBoard)})
      part->setShown(isShown);
  }
  poolPrizeTitleText.text = isWeekly ? "WEEKLY PRIZE BREAKUP" : "MONTHLY PRIZE BREAKUP";
  ServerTime::instance->deRegisterForUpdate(*this);
  const auto contest = currentOf(isWeekly);
  if (!contest) {
    destroyChildren(prizeContentObject);
    poolTotalPrizeText.text = "";
    endInTimeText.text = isWeekly ? "0 DAY: 0 HRS" : "0 DAY : 0 HRS";
    return tellNone(shown, kInactive);
  }
  initData(*boardOf(isWeekly), shown);
  fillPrizes(prizeContentObject, contest->winningsPerRank);
  poolTotalPrizeText.text =
      contest->totalWinnings > 0 ? "₹" + std::to_string(contest->totalWinnings) : "FOR THE HONOUR";
  validTo = contest->endDateTime;
  ServerTime::instance->registerForUpdate(*this, [this] { everyUpdate(); });
  everyUpdate();
}

void WeeklyMonthlyContestScreen::initData(const CashLeagueLeaderboard& board, const Period& period) {
  const CashLeagueLeaderboardData& rows = *board.Result->payload;
  period.userRow.setShown(!rows.leaderboardData.empty());
  if (rows.leaderboardData.empty())
    return tellNone(period, "Be the first one to make an\nentry by playing any Contest.");
  period.noBoard.text = "";
  const bool hasOwn = rows.leaderboardUserData.size() > 1;
  const LeaderboardUserData own = hasOwn ? rows.leaderboardUserData[1] : LeaderboardUserData();
  period.userRow.component<ContestInfoLeaderboardItemData>().Set(
      own.rank, hasOwn ? own.name : contests().profile().googleplayProfileName, own.score);
  fillBoard(period.content, rows);
}

void WeeklyMonthlyContestScreen::everyUpdate() {
  const std::int64_t left = validTo - engine::time::utcTicks();
  if (left > 0) endInTimeText.text = "RESETS IN: <color=red>" + timeLeftInWords(left) + "</color>";
  dailyTimer.component<TimerUI>().refreshBreakTimeUI(std::max<std::int64_t>(left, 0), false);
}

void WeeklyMonthlyContestScreen::pointPoolData() {
  destroyChildren(pointContentObject);
  if (!client().cashLeagueCampaign) return;
  for (const std::string& row : client().cashLeagueCampaign->Result->payload->allCampaignsData.aggregationPoint) {
    const auto [event, points] = splitAtColon(row);
    engine::build("contest_prize_row", pointContentObject).component<ZCLPrizePoolItem>().set(event, points);
  }
}

void WeeklyMonthlyContestScreen::onFAQBttnCLick() {
  infoPanel.show();
  contests().currentScreen = ZCLScreenNames::FAQPOPUP;
}
void WeeklyMonthlyContestScreen::onCLickCloseBttn() {
  infoPanel.hide();
  contests().currentScreen = ZCLScreenNames::ZCLWEEKLYMONTHLY;
}
void WeeklyMonthlyContestScreen::onPointListBttnClick() {
  pointInfoPanel.show();
  contests().currentScreen = ZCLScreenNames::POINTLISTPOPUP;
}
void WeeklyMonthlyContestScreen::onPointListCloseBttnClick() {
  pointInfoPanel.hide();
  contests().currentScreen = ZCLScreenNames::ZCLWEEKLYMONTHLY;
}

// On the first screen.

void WeeklyMonthlyDashboardTabHandler::GenerateTabData(bool calledFromAPI) {
  hasAnswer |= calledFromAPI;
  weeklyMonthlyTab.interactable = currentOf(true) || currentOf(false);
  for (const bool isWeekly : {true, false}) showState(isWeekly);
}

void WeeklyMonthlyDashboardTabHandler::showState(bool isWeekly) {
  auto& state = widgetBelow<engine::ui::Text>(*weeklyMonthlyObjects[isWeekly ? 0 : 1], "state");
  const auto& rows = rowsOf(isWeekly);
  state.setShown(rows.empty());
  if (!currentOf(isWeekly))
    state.text = "Contest Inactive";
  else if (!CLLoginManager::instance->isUserLoggedInCL)
    state.text = "Sign in to see the leaders";
  else
    state.text = hasAnswer ? "No Entries yet" : "Loading...";
  SetData(rows, isWeekly);
}

void WeeklyMonthlyDashboardTabHandler::SetData(const std::vector<LeaderboardDataItem>& rows, bool isWeekly) {
  std::size_t next = 0;
  for (engine::ui::Text* leader : widgetsBelow<engine::ui::Text>(*weeklyMonthlyObjects[isWeekly ? 0 : 1])) {
    if (leader->name != "leader") continue;
    leader->setShown(next < rows.size());
    if (next < rows.size()) leader->text = rows[next].rank + ".  " + rows[next].name;
    ++next;
  }
}
