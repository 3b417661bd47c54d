#include "modes/tournament/auction_dashboard_screen.hpp"

#include "core/game_utility.hpp"
#include "economy/economy_manager.hpp"
#include "modes/modes_config.hpp"
#include "modes/tournament/tournament_handler.hpp"

ENGINE_COMPONENT(AuctionDashboardScreen, action(&AuctionDashboardScreen::SetupAuctionButton),
                 action(&AuctionDashboardScreen::restart))

void AuctionDashboardScreen::Initialize() {
  description.text = ModesConfig::get().zcplAuction.description;
  const int tickets = EconomyManager::instance->GetTournamentReward(TournamentConfig::kAuctionLeague).tickets;
  winningAmt.text = "x" + std::to_string(tickets);
  playButton.text = tournaments().isSavedDataPresent ? "RESUME" : "PLAY";
}

void AuctionDashboardScreen::SetupAuctionButton() {
  GameUtility::playButtonSound();
  const auto& league = tournaments().currentTournament;
  if (!league || !league->format) return;
  if (tournaments().isSavedDataPresent) return TournamentUIHandler::instance->Show<MatchSelectionScreen>(true);
  league->currentMatchIndex = 0;
  league->currentStage = 1;
  league->RefreshPointsTable();
  TournamentUIHandler::instance->Show<TournamentTeamScreen>(true);
}

void AuctionDashboardScreen::restart() { tournaments().ResetAuctionTournamentData(); }

void AuctionDashboardScreen::goBack() { TournamentUIHandler::leave(); }
