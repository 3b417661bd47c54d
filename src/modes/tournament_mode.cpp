#include <algorithm>

#include "match/game_mode.hpp"
#include "match/over.hpp"
#include "match/played_mode.hpp"
#include "modes/tournament_handler.hpp"

namespace {

class TournamentMode : public PlayedMode {
  GameModes number() const override { return GameModes::Tournament; }
  bool isInPlay() const override { return TournamentHandler::instance->isTournamentModeActive; }
  void setInPlay(bool inPlay) override { TournamentHandler::instance->isTournamentModeActive = inPlay; }
  std::string_view adSuffix() const override { return "_Tour"; }
  Names names() const override {
    const auto* tournament = TournamentHandler::instance->currentTournament;
    return {.tournament = tournament ? tournament->tournamentName : ""};
  }
  PowerPlays powerPlays(const GameMode& /*rules*/) const override {
    const auto* tournament = TournamentHandler::instance->currentTournament;
    return tournament && std::ranges::count(tournament->oversLimit, 50) ? PowerPlays::OneDay : PowerPlays::T20;
  }
} mode;

}  // namespace
