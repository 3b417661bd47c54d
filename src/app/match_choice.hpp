#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/control_type.hpp"
#include "core/debugging/test_scenarios.hpp"

namespace app {

/// The settings of one match, as given on the command line.
struct MatchChoice {
  /// The codes of the two sides. `side` is the player's.
  std::string side = "IND";
  std::string against = "AUS";
  int overs = 2;
  /// "match", "chase", "test" (then `overs` are those of a day) or "tournament" (only for matches of the computer).
  std::string mode = "match";
  /// "EASY", "MEDIUM" or "HARD"
  std::string difficulty = "EASY";
  /// "DAY", "AFTERNOON", "EVENING", "DUSK" or "NIGHT"
  std::string time = "DAY";
  std::string stadium;
  /// The control scheme. Nothing: the one that the player has chosen before.
  std::optional<Kova::Core::Common::ControlType> controls;
  /// True where the computer plays both sides.
  bool watch = false;
  /// True where the result of each ball is drawn at random instead of being played.
  bool scripted = false;
  /// True where Autoplay simulates all innings, in a match without a window.
  bool autoplay = false;
  /// True to save a match of the computer ball by ball and to print each ball. It continues where an earlier run was
  /// stopped.
  bool kept = false;
  /// The switches that are on for a test.
  std::vector<bool TestScenarios::*> tests;
};

/// Sets up the match and opens its scene. Returns false where a side or the number of overs is unknown.
bool startMatch(const MatchChoice& choice);
/// Starts a match that the player plays. It is saved ball by ball. Where there is a saved match, the player is first
/// asked whether to continue it.
bool startOrResumeMatch(const MatchChoice& choice);

}  // namespace app
