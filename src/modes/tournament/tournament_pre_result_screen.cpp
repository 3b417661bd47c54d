#include "modes/tournament/tournament_pre_result_screen.hpp"

#include "economy/economy_manager.hpp"
#include "modes/tournament/tournament_handler.hpp"

ENGINE_COMPONENT(TournamentPreResultScreen)

void TournamentPreResultScreen::start() {
  const auto& tournament = TournamentHandler::instance->currentTournament;
  if (!tournament) return;
  tournamentName.text = tournament->GetTournamentName();
  tournamentImage.sprite = "Tournament/" + tournament->rewardName();
  ticketRewards.text =
      "x" + std::to_string(EconomyManager::instance->GetTournamentReward(tournament->rewardName()).tickets);
}
