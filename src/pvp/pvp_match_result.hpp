#pragma once

#include "pvp/card_records.hpp"

class Team;

struct PvPMatchResult {
  /// The figures of the user's first innings, all 0 before it. A match that was not completed is lost, and has no id.
  static MatchResultRequest CalculatePvPData(const Team& yourTeam, bool hasCompletedMatch);
  /// Not before the first ball's scene is there, nor once the match is decided.
  static bool isMatchRunning();
};
