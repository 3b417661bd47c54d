#pragma once

#include <optional>

#include "cards/card_records.hpp"
#include "core/forward.hpp"

struct PvPMatchResult {
  /// Collects the player's figures, with the runs and wickets of his first innings. A match that was not completed
  /// counts as lost, and its id is 0.
  static MatchResultRequest CalculatePvPData(const Team& yourTeam, bool hasCompletedMatch);
  /// True from the opening scenes and the toss on until the last ball has been bowled.
  static bool isMatchRunning();
  /// The result that waits for the server. It is empty while the match still runs, because a player who has left the
  /// game may come back and win.
  static std::optional<MatchResultRequest> toSend();
};
