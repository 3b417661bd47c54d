#include "auction/persistence/set_up_players_after_auction.hpp"

#include <algorithm>

#include "auction/entry/auction_league.hpp"
#include "auction/entry/extra_helper.hpp"
#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"
#include "core/analytics_event_system.hpp"
#include "engine/preferences.hpp"
#include "modes/tournament/tournament_handler.hpp"
#include "teams/all_team_data.hpp"

namespace VazAuction {

namespace {

struct Need {
  Role role;
  int least;
  std::string_view warning;
};
// In the order in which the user is told.
constexpr std::array<Need, kRoles> kNeeds{{
    {Role::BATSMAN, 4, "You must have at least four Batsman, buy from unsold list?"},
    {Role::BOWLER, 3, "You must have at least three Bowler, buy from unsold list?"},
    {Role::WICKETKEEPER, 1, "You must have at least one Wicketkeeper, buy from unsold list?"},
    {Role::ALLROUNDER, 3, "You must have at least three All rounder, buy from unsold list?"},
}};

void report(const Franchise& team, bool isComplete) {
  AnalyticsEventSystem::AuctionEnd("start_tournament", team.BalanceValue > 0 ? "remaining" : "used",
                                   isComplete ? "true" : "false");
}

}  // namespace

std::string_view SetUpPlayersAfterAuction::whatLacks(const Franchise& team) {
  if (team.squad.size() < kLeastPlayers)
    return "You must have at least sixteen players in your sqaud, buy from unsold list?";
  for (const Need& need : kNeeds)
    if (team.tally().of(need.role) < need.least) return need.warning;
  return {};
}

void SetUpPlayersAfterAuction::GetkeyNames() {
  if (!model.GameOver || model.FromUnsold) return;
  const std::string_view warning = whatLacks(model.myTeam());
  report(model.myTeam(), warning.empty());
  if (!warning.empty()) return view.screens->ShowSpecialAlert(warning, [this] { ShowUnsold(); });
  completeBots();
  handOver();
  GoToAuctionLeague();
}

void SetUpPlayersAfterAuction::ShowUnsold() { controller.DecideNext.GoingForUnsold(); }

void SetUpPlayersAfterAuction::completeBots() {
  Players& unsold = model.AllUnsoldPlayer;
  std::ranges::stable_sort(unsold, {}, &DataHolder::BasePrice);
  const auto take = [&](Franchise& team, const auto& isWanted) {
    const auto found = std::ranges::find_if(unsold, [&](const DataHolder* player) {
      return isWanted(*player) && !controller.bidManager.whyNot(team, *player, 0);
    });
    if (found != unsold.end()) model.sell(**found, team, 0);
    return found != unsold.end();
  };
  for (Franchise* const team : model.bots()) {
    for (const Need& need : kNeeds) {
      const auto isOfRole = [&need](const DataHolder& player) { return player.PlayerType == need.role; };
      while (team->tally().of(need.role) < need.least && take(*team, isOfRole));
    }
    while (team->squad.size() < kLeastPlayers && take(*team, [](const DataHolder&) { return true; }));
  }
}

void SetUpPlayersAfterAuction::handOver() {
  auto& bought = ExtraHelper::helper().playerKeyNames;
  bought.clear();
  for (const Franchise& team : model.VazTeams)
    for (const DataHolder* player : team.squad) bought[team.code].push_back(player->stats.keyname);

  const engine::preferences::Together together;
  TournamentHandler::instance->dropAuctionLeague();
  AllTeamData::myTeam = model.MyTeam + "_A";
  controller.saveData.close();
  AllTeamData::atd->PrepareAuctionTeam();
  model.hasBegun = false;
}

}  // namespace VazAuction
