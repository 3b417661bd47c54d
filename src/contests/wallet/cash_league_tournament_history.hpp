#pragma once

#include <memory>
#include <string_view>

#include "contests/contest_records.hpp"
#include "contests/wallet/wallet_records.hpp"
#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

/// Shows month and year in place of a campaign's picture, for the weekly and monthly boards.
class CampaignIcon : public engine::Component {
 public:
  void Set(std::string_view month, std::string_view year);

 private:
  Text& Txt_month = widget<Text>("month");
  Text& Txt_year = widget<Text>("year");
};

/// A row of the history: one contest that the player has played, and a button to its result.
class CashLeagueTournamentHistoryDetail : public engine::Component {
 public:
  void Set(const ContestHistory& record);
  void onClickViewResult();

 private:
  Image& Img_campaign = widget<Image>("campaignImage");
  Widget& campaignIcon = widget<Widget>("campaignIcon");
  Text& Txt_contestName = widget<Text>("contestName");
  Text& Txt_endTime = widget<Text>("endTime");
  Text& Txt_rank = widget<Text>("rank");
  Text& Txt_yourPrize = widget<Text>("yourPrize");
  Text& Txt_prizePool = widget<Text>("prizePool");
  std::shared_ptr<LiveActiveContest> contest;
};

/// Lists the contests that the player has played.
class CashLeagueTournamentHistoryHandler : public engine::Single<CashLeagueTournamentHistoryHandler> {
 public:
  Widget& tournamentHistoryPanel = widget<Widget>("tournamentHistoryPanel");

  void getZCLTournamentHistoryApiCall();
  void EnableTournamentHistory();
  void DisableTournamentHistory();
  /// Returns to the list from a contest's result. False where the result was not opened from here.
  bool openAgain();

 private:
  void TounrnamentHistoryApi();

  Scroll& content = widget<Scroll>("tournamentHistoryContent");
};
