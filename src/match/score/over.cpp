#include "match/score/over.hpp"

#include <algorithm>
#include <numeric>
#include <utility>

#include "hud/game_hud.hpp"
#include "match/match.hpp"
#include "match/played_mode.hpp"
#include "match/score/ball_char.hpp"

namespace {

template <class Value>
int sum(const Over& over, Value value) {
  return std::accumulate(over.balls.begin(), over.balls.end(), 0,
                         [value](int total, const auto& ball) { return total + value(*ball); });
}

}  // namespace

int Over::getCountableDeliveries() const {
  return sum(*this, [](auto& ball) { return ball.isLegal(); });
}
int Over::getScore() const {
  return sum(*this, [](auto& ball) { return ball.getScore(); });
}
int Over::getExtras() const {
  return sum(*this, [](auto& ball) { return ball.getScore() - ball.getBatsmanScore(); });
}
int Over::getFoursBoundaries() const {
  return sum(*this, [](auto& ball) { return ball.isFour(); });
}
int Over::getSixesBoundaries() const {
  return sum(*this, [](auto& ball) { return ball.isSix(); });
}

void Over::OdiPowerPlayStructure(bool powerPlayPresent, int totalovers, int powerPlayOvers, int currentOver) {
  using enum PowerPlayType;
  powerPlayType = PP3;
  if (!powerPlayPresent) return;
  powerPlayType = currentOver <= powerPlayOvers ? PP1 : currentOver > totalovers - powerPlayOvers ? PP3 : PP2;
  if (GameHUD::instance) GameHUD::instance->UpdatePowerPlayStatus(true);
}

void Over::T20PowerPlayStructure(bool powerPlayPresent, int powerPlayOvers, int currentOver) {
  powerPlayType = powerPlayPresent && currentOver <= powerPlayOvers ? PowerPlayType::PP1 : PowerPlayType::PP3;
  if (powerPlayPresent && GameHUD::instance) GameHUD::instance->UpdatePowerPlayStatus(false);
}

PowerPlays Over::powerPlaysOf(GameModes mode) {
  if (std::ranges::count(Match::T20PowerPlayModes, mode)) return PowerPlays::T20;
  if (std::ranges::count(Match::OdiPowerPlayModes, mode)) return PowerPlays::OneDay;
  return PowerPlays::None;
}

void Over::SetPowerPlayType() {
  const Match& match = *Match::mmd;
  const GameMode& rules = *match.gameMode;
  // The length of the power play belongs to the over count as it was before rain.
  const int plannedOvers = match.noOfOvers + match.reducedOverDLS;
  const bool asInTournament = rules.name == "TournamentBlitz";
  const auto choice = static_cast<std::size_t>(rules.overChoice(plannedOvers));
  int length = rules.forOvers(plannedOvers, rules.powerPlayOvers, -1);
  if (length < 0 || (asInTournament && choice >= tournamentT20.size())) {
    powerPlayType = PowerPlayType::PP3;
    return;
  }

  const PlayedMode* mode = PlayedMode::inPlay();
  const PowerPlays structure = mode             ? mode->powerPlays(rules)
                               : asInTournament ? (plannedOvers == 50 ? PowerPlays::OneDay : PowerPlays::T20)
                                                : powerPlaysOf(match.GetCurrentGameMode());
  const bool present = length > 0;
  if (asInTournament) length = (structure == PowerPlays::OneDay ? tournamentODI : tournamentT20)[choice];
  if (structure == PowerPlays::OneDay) OdiPowerPlayStructure(present, match.noOfOvers, length, overNo);
  if (structure == PowerPlays::T20) T20PowerPlayStructure(present, length, overNo);
}

void Over::resumePowerPlay() {
  const PowerPlayType phase = powerPlayType;
  SetPowerPlayType();
  // Only one-day phases depend on the length of the match.
  if (std::exchange(powerPlayType, phase) != phase && GameHUD::instance) GameHUD::instance->UpdatePowerPlayStatus(true);
}
