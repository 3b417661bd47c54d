#pragma once

#include <optional>

#include "pvp/card_records.hpp"

class Team;

struct PvPMatchResult {
  /// The figures of the user's first innings, all 0 before it. A match that was not completed is lost, and has no id.
  static MatchResultRequest CalculatePvPData(const Team& yourTeam, bool hasCompletedMatch);
  /// Not before the first ball's scene is there, nor once the last ball has been bowled.
  static bool isMatchRunning();
  /// The one that waits for the server; none while its match goes on: whoever has turned away may come back and win.
  static std::optional<MatchResultRequest> toSend();
};
