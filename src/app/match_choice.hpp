#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/control_type.hpp"
#include "core/test_scenarios.hpp"

namespace app {

/// What one match is to be, as the command line says it.
struct MatchChoice {
  /// Codes of two sides.
  std::string side = "IND";
  std::string against = "AUS";
  int overs = 2;
  /// "match", "chase", "test", whose overs are those of a day, or "tournament", by whose rules only the computer plays.
  std::string mode = "match";
  /// "EASY", "MEDIUM" or "HARD"
  std::string difficulty = "EASY";
  /// "DAY", "AFTERNOON", "EVENING", "DUSK" or "NIGHT"
  std::string time = "DAY";
  std::string stadium;
  /// None: those that the player has chosen before.
  std::optional<Kova::Core::Common::ControlType> controls;
  /// The computer plays both sides.
  bool watch = false;
  /// Balls are drawn instead of played.
  bool scripted = false;
  /// All innings are left to Autoplay, where nobody plays.
  bool autoplay = false;
  /// Though nobody plays it, it is saved and told ball by ball, and goes on where an earlier run was stopped.
  bool kept = false;
  /// What bends it for a test.
  std::vector<bool TestScenarios::*> tests;
};

/// Fills in the record of the match and opens its scene; false where a side or a number of overs is not known.
bool startMatch(const MatchChoice& choice);
/// The same for a player: his match is kept ball by ball, and he is first asked whether to go on with one that he has
/// left.
bool startOrResumeMatch(const MatchChoice& choice);

}  // namespace app
