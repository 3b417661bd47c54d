#include "modes/tournament/auction_dashboard_screen.hpp"

#include <fmt/format.h>

#include <algorithm>

#include "core/game_utility.hpp"
#include "economy/economy_manager.hpp"
#include "modes/modes_config.hpp"
#include "modes/tournament/tournament_handler.hpp"

ENGINE_COMPONENT(AuctionDashboardScreen, ACTIONS(SetupAuctionButton, restart))

namespace {

/// How the user's franchise stands in a league that has begun, and whom it plays next.
std::string standingOf(const TournamentHandler::Tournament& league) {
  const std::string side = shownSide(league.currentUserTeam);
  const auto* next = league.activeMatch();
  if (!next) return side + (league.isCurrentTournamentWon ? " have won the league." : " are out.");

  const auto& table = league.currentPointsTable.front().PointsTable;
  const auto own = std::ranges::find(table, league.currentUserTeam, &Kova::Tournament::PointsTableSingleData::TeamName);
  const auto left = std::ranges::count_if(
      league.GetMatches(), [](const auto& match) { return match.IsUserMatch && !match.IsMatchCompleted; });
  const std::string opponent = shownSide(next->opponentOf(league.currentUserTeam));
  if (league.currentStage > 1)
    return fmt::format("{} are in the play-offs.\nNext: {} against {}", side, next->MatchType, opponent);
  return fmt::format("{} are number {} of {}, with {} {} left.\nNext: match {} against {}", side, own->TeamRank,
                     table.size(), left, left == 1 ? "match" : "matches", next->MatchNumber, opponent);
}

}  // namespace

void AuctionDashboardScreen::Initialize() {
  const bool isWon = tournaments().isSavedDataPresent && tournament().isCurrentTournamentWon;
  description.text = tournaments().isSavedDataPresent ? standingOf(tournament())
                                                      : std::string(ModesConfig::get().zcplAuction.description);
  const int tickets = EconomyManager::instance->GetTournamentReward(TournamentConfig::kAuctionLeague).tickets;
  winningAmt.text = "x" + std::to_string(tickets);
  playButton.text = isWon ? "RESULTS" : tournaments().isSavedDataPresent ? "RESUME" : "PLAY";
}

void AuctionDashboardScreen::SetupAuctionButton() {
  GameUtility::playButtonSound();
  const auto& league = tournaments().currentTournament;
  if (!league || !league->format) return;
  if (tournaments().isSavedDataPresent) return TournamentUIHandler::instance->Show<MatchSelectionScreen>(true);
  TournamentUIHandler::instance->Show<TournamentTeamScreen>(true);
}

void AuctionDashboardScreen::restart() { tournaments().ResetAuctionTournamentData(); }
