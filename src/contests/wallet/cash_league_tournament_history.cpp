#include "contests/wallet/cash_league_tournament_history.hpp"

#include "contests/boards.hpp"
#include "contests/cash_league_api_handler.hpp"
#include "contests/cash_league_contest_handler.hpp"
#include "contests/wallet/wallet_requests.hpp"
#include "contests/wallet/wallet_texts.hpp"
#include "contests/zcl_dashboard.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/my_math.hpp"
#include "engine/dates.hpp"
#include "engine/scene.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(CampaignIcon)
ENGINE_COMPONENT(CashLeagueTournamentHistoryDetail, ACTIONS(onClickViewResult))
ENGINE_COMPONENT(CashLeagueTournamentHistoryHandler, ACTIONS(DisableTournamentHistory))

namespace {

using Screen = ZCLScreenNames;

const char* colourOf(int rank) {
  constexpr auto GOLD = "E8BE3A", SILVER = "9B9B9B", BRONZE = "785830", BLACK = "444444";
  return rank == 1 ? GOLD : rank == 2 ? SILVER : rank == 3 ? BRONZE : BLACK;
}

/// A contest from the history as the info panel needs it. Of its rules only the two teams are left.
std::shared_ptr<LiveActiveContest> declaredContest(const ContestHistory& record) {
  auto contest = std::make_shared<LiveActiveContest>();
  contest->campaignID = record.campaignID;
  contest->campaignName = isSum(record.campaignID) ? record.contestName : CampaignName::GetName(record.campaignID);
  contest->contestID = record.contestID;
  contest->contestName = record.contestName;
  contest->leaderboardID = record.leaderboardID;
  contest->maxParticipants = 999;
  contest->status = ContestActiveStatus::EXPIRED_DECLARED;
  contest->startDateTime = contestTime(record.startDateTime);
  contest->endDateTime = contestTime(record.endDateTime);
  contest->totalWinnings = record.totalWinnings;
  contest->rewardType = "cash";
  contest->feeTypeID = "1";
  contest->contestInfo = std::make_shared<LiveActiveContest::ContestInfo>();
  contest->winningsPerRank = record.winningsPerRank;
  contest->contestRules = std::make_shared<LiveActiveContest::ContestRules>(record.yourTeam, record.oppoTeam);
  contest->userStats = std::make_shared<LiveActiveContest::UserStats>(record.rank, 0);
  return contest;
}

}  // namespace

// The list of contests.

void CashLeagueTournamentHistoryHandler::getZCLTournamentHistoryApiCall() {
  wallet_requests::begin([this] { TounrnamentHistoryApi(); });
}

void CashLeagueTournamentHistoryHandler::TounrnamentHistoryApi() {
  constexpr int kAnswer = 290, kNoRecords = 471;
  const auto tellEmpty = [] {
    CashLeagueContestHandler::showAlertPopup("NO RECORDS FOUND", "None of your contests has a result yet.");
  };
  const auto take = [this, tellEmpty](const std::shared_ptr<CLContestHistoryData>& reply) {
    if (!reply) return;
    wallet_requests::hideLoading();
    contestClient().cashLeagueTournamentHistory = reply;
    contests().UpdateCampaigns(reply->Result->payload->endedContestId);
    reply->Result->payload->contestHistory.empty() ? tellEmpty() : EnableTournamentHistory();
  };
  const auto tell = [this, tellEmpty](const ZCLError& error) {
    if (!wallet_requests::isFailure(error, kAnswer)) return;
    if (error.errorCode == kNoRecords) return tellEmpty();
    wallet_requests::tell(error, [this] { TounrnamentHistoryApi(); });
  };
  run(contestClient().tourHistoryCashLeague(10, contests().user(), take, tell), engine::WhenHidden::goesOn);
}

void CashLeagueTournamentHistoryHandler::EnableTournamentHistory() {
  destroyChildren(content);
  for (const ContestHistory& record : contestClient().cashLeagueTournamentHistory->Result->payload->contestHistory)
    engine::build("contest_history_row", content).component<CashLeagueTournamentHistoryDetail>().Set(record);
  content.setPosition(0);
  openAgain();
}

bool CashLeagueTournamentHistoryHandler::openAgain() {
  if (content.childCount() == 0) return false;
  contests().currentScreen = Screen::CONTESTHISTORYSCREEN;
  ZCLDashboard::instance->CampaignScreen.hide();
  tournamentHistoryPanel.show();
  return true;
}

void CashLeagueTournamentHistoryHandler::DisableTournamentHistory() {
  contests().currentScreen = Screen::DASHBOARD;
  wallet_requests::hideLoading();
  tournamentHistoryPanel.hide();
  ZCLDashboard::instance->CampaignScreen.show();
}

// A row of the list.

void CampaignIcon::Set(std::string_view month, std::string_view year) {
  Txt_month.text = month;
  Txt_month.setShown(!month.empty());
  Txt_year.text = year;
}

void CashLeagueTournamentHistoryDetail::Set(const ContestHistory& record) {
  contest = declaredContest(record);
  Txt_contestName.text = record.contestName;
  Txt_rank.text = "#" + std::to_string(record.rank);
  Txt_rank.colour = Kova::Core::Common::MyMath::GetColorFromString(colourOf(record.rank));
  Txt_endTime.text = "ENDED: " + timeSince(localTimeOf(record.endDateTime)) + "AGO";

  const bool isMonth = record.campaignID == CampaignID::MONTHLY_ID;
  const bool isPeriod = isSum(record.campaignID);
  const std::int64_t start = localTimeOf(record.startDateTime);
  const bool isForHonour = isPeriod && record.totalWinnings == 0;
  Txt_yourPrize.text = isForHonour ? "-" : rupees(record.userWinnings);
  Txt_prizePool.text = isForHonour ? "-" : rupees(record.totalWinnings);
  campaignIcon.setShown(isPeriod);
  if (isPeriod)
    campaignIcon.component<CampaignIcon>().Set(engine::dates::format(start, isMonth ? "MMM" : "d MMM"),
                                               engine::dates::format(start, "yyyy"));
  Img_campaign.setShown(!isPeriod);
  Img_campaign.sprite = CashLeagueContestHandler::CampaignSprites(record.campaignID);
}

void CashLeagueTournamentHistoryDetail::onClickViewResult() {
  ZCLDashboard::instance->EnableContestInfoScreen(contest);
}
