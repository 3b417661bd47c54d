#include "modes/tournament/formats/tournament_records.hpp"

namespace Kova::Tournament {

bool TournamentSingleMatchData::isTied() const {
  return IsMatchCompleted && MatchType.starts_with("GROUP") && RunsScoredTeamA == RunsScoredTeamB;
}

void TournamentSingleMatchData::setRunRates() {
  const auto perBall = [](int runs, int balls) {
    return balls > 0 ? static_cast<float>(runs) / static_cast<float>(balls) : 0.0f;
  };
  const float a = perBall(RunsScoredTeamA, BallsDeliveredTeamA), b = perBall(RunsScoredTeamB, BallsDeliveredTeamB);
  MatchRunRateTeamA = a - b;
  MatchRunRateTeamB = b - a;
}

}  // namespace Kova::Tournament
