#include "match/over.hpp"

#include <algorithm>
#include <numeric>

#include "hud/game_hud.hpp"
#include "match/ball_char.hpp"
#include "match/match.hpp"
#include "modes/tournament_handler.hpp"

namespace {

template <class Value>
int sum(const Over& over, Value value) {
  return std::accumulate(over.balls.begin(), over.balls.end(), 0,
                         [value](int total, const auto& ball) { return total + value(*ball); });
}

bool tournamentHasFiftyOvers() {
  const auto* tournament = TournamentHandler::instance->currentTournament;
  return tournament && std::ranges::count(tournament->oversLimit, 50) > 0;
}

}  // namespace

int Over::getCountableDeliveries() const {
  return sum(*this, [](auto& ball) { return ball.isLegal(); });
}
int Over::getScore() const {
  return sum(*this, [](auto& ball) { return ball.getScore(); });
}
int Over::getExtras() const {
  return sum(*this, [](auto& ball) { return ball.isLegal() ? 0 : ball.getScore(); });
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

void Over::SetPowerPlayType() {
  const Match& match = *Match::mmd;
  const GameMode& record = *match.gameMode;
  const GameModes mode = match.GetCurrentGameMode();
  const int overs = match.noOfOvers;

  // The length of the power play belongs to the over count as it was before rain.
  const int plannedOvers = overs + match.reducedOverDLS;
  const int length = record.forOvers(plannedOvers, record.powerPlayOvers, -1);
  const auto choice = static_cast<std::size_t>(record.overChoice(plannedOvers));
  if (length < 0 || (mode == GameModes::Tournament && choice >= tournamentT20.size())) {
    powerPlayType = PowerPlayType::PP3;
    return;
  }
  const bool present = length > 0;
  const auto asOneDay = [&](int powerPlay) { OdiPowerPlayStructure(present, overs, powerPlay, overNo); };
  const auto asT20 = [&](int powerPlay) { T20PowerPlayStructure(present, powerPlay, overNo); };

  if (mode == GameModes::CustomTour || mode == GameModes::LiveEvent) {
    const bool tour = mode == GameModes::CustomTour;
    if (record.name == (tour ? "T2oCT" : "T20")) asT20(length);
    if (record.name == (tour ? "OneDayCT" : "OneDay")) asOneDay(length);
  } else if (mode == GameModes::Tournament) {
    tournamentHasFiftyOvers() ? asOneDay(tournamentODI[choice]) : asT20(tournamentT20[choice]);
  } else if (std::ranges::count(Match::T20PowerPlayModes, mode)) {
    asT20(length);
  } else if (std::ranges::count(Match::OdiPowerPlayModes, mode)) {
    asOneDay(length);
  }
}
