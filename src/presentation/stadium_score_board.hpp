#pragma once

#include <string_view>

class Team;

/// The big screens of the stadium. There are none yet.
class StadiumScoreBoard {
 public:
  static void setScoreBoard(const Team& /*yourTeam*/, const Team& /*oppTeam*/, std::string_view /*yourScore*/,
                            std::string_view /*oppScore*/, std::string_view /*yourOvers*/,
                            std::string_view /*oppOvers*/, bool /*isBatting*/) {}

  // While the third umpire decides.
  static void DecisionScreenHawk() {}
  static void BlastHawk() {}
  static void DecisionPendingScreenHawk() {}
  static void OutDecisionScreenHawk() {}
  static void NotOutDecisionScreenHawk() {}
  static void HideDecisionScreenHawk() {}
};
