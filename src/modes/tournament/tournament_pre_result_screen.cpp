#include "economy/economy_manager.hpp"
#include "engine/component.hpp"
#include "engine/ui/widget.hpp"
#include "modes/tournament/tournament_handler.hpp"

/// Shows the trophy and the tickets that the tournament is played for.
class TournamentPreResultScreen : public engine::Component {
  void start() override;

  Image& tournamentImage = widget<Image>("tournamentImage");
  Text& tournamentName = widget<Text>("tournamentName");
  Text& ticketRewards = widget<Text>("ticketRewards");
};

ENGINE_COMPONENT(TournamentPreResultScreen)

void TournamentPreResultScreen::start() {
  const auto& tournament = TournamentHandler::instance->currentTournament;
  if (!tournament) return;
  tournamentName.text = tournament->GetTournamentName();
  tournamentImage.sprite = "Tournament/" + tournament->rewardName();
  ticketRewards.text =
      "x" + std::to_string(EconomyManager::instance->GetTournamentReward(tournament->rewardName()).tickets);
}
