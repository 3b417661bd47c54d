#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/json.hpp"
#include "teams/look/model_look_config.hpp"

namespace Kova::Core::Common {

enum class BallDelivery : int;

/// The lowest and highest power of a batsman's shots. The power grows by `deltaPower` with each ball that does not
/// reach the boundary.
struct BattingAbility {
  float minPower = 0;
  float maxPower = 0;
  float deltaPower = 0;

  std::shared_ptr<BattingAbility> getCopy() const;

  FIELDS(minPower, maxPower, deltaPower)
};

/// How often the computer bowls each length and each line, in percent. The five lengths add up to 100, and so do the
/// five lines.
struct PlayerPitching {
  float yorkPitchingChance = 0;
  float fullPitchingChance = 0;
  float goodPitchingChance = 0;
  float shortPitchingChance = 0;
  float veryShortPitchingChance = 0;
  float off1PitchingChance = 0;
  float off2PitchingChance = 0;
  float mid1PitchingChance = 0;
  float mid2PitchingChance = 0;
  float leg1PitchingChance = 0;

  /// Makes a record with random chances. It does not use the match's random numbers, because profiles exist before any
  /// match.
  static std::shared_ptr<PlayerPitching> SetRandom();

  FIELDS(yorkPitchingChance, fullPitchingChance, goodPitchingChance, shortPitchingChance, veryShortPitchingChance,
         off1PitchingChance, off2PitchingChance, mid1PitchingChance, mid2PitchingChance, leg1PitchingChance)
};

/// What a cricketer bowls, how fast, and how much it turns or swings.
struct BowlingAbility {
  // Set from `bowlingStyle` when the profile is built. A later change of the style does not change them.
  bool isFastBowler = false;
  bool isSpinBowler = false;
  bool isMediumPaceBowler = false;
  /// The slowest and the fastest ball, in km/h.
  float minBallSpeed = 0;
  float maxBallSpeed = 0;
  float turn = 0;
  float inSwing = 0;
  float outSwing = 0;
  std::vector<BallDelivery> deliveryTypes;
  /// "RF", "RFM", "RMF", "RM", "LF", "LFM", "LMF", "LM", "OB", "LB", "SLA" or "SLW".
  std::string bowlingStyle;
  float minTurn = 0;
  float maxTurn = 0;
  std::shared_ptr<PlayerPitching> playerPitching;

  bool islegSpinBowler() const { return isSpinBowler && std::abs(minTurn) >= std::abs(maxTurn); }
  /// A copy that shares the `playerPitching` of the original.
  std::shared_ptr<BowlingAbility> getCopy() const;

  FIELDS(isFastBowler, isSpinBowler, isMediumPaceBowler, minBallSpeed, maxBallSpeed, turn, inSwing, outSwing,
         deliveryTypes, bowlingStyle, minTurn, maxTurn, playerPitching)
};

struct PlayerCareerStats {
  int centuries = 0;
  int fifties = 0;
  float battingAverage = 0;
  int runsScored = 0;
  int fiveWicketHall = 0;
  float bowlingAverage = 0;

  FIELDS(centuries, fifties, battingAverage, runsScored, fiveWicketHall, bowlingAverage)
};

/// The profile of one cricketer, from the database and the user's changes. Several teams can share one profile.
struct PlayerInfo {
  using LookMap = std::map<std::string, ModelLookConfig>;

  std::string keyName;
  std::string name;
  /// The name on cards and lists. It equals `name` unless somebody changes it directly.
  std::string fullName;
  int age = 0;
  int dob_d = 0;
  int dob_m = 0;
  int dob_y = 0;
  bool isRightHanded = false;
  bool isRightHandedBowler = false;
  std::shared_ptr<BattingAbility> battingAbility;
  std::shared_ptr<PlayerCareerStats> careerStats;
  bool isinmultiplayer = false;
  /// "BATSMAN", "BOWLER", "ALL_ROUNDER" or "KEEPER".
  std::string role;
  /// The code of the player's side, for example "IND".
  std::string country;
  std::string teamBadge;
  /// The skills are percentages.
  int battingSkill = 0;
  int bowlingSkill = 0;
  float sr = 0;
  float battingAccuracy = 0;
  float bowlingAccuracy = 0;
  /// In inches, like `chest`.
  float height = 0;
  float chest = 0;
  std::shared_ptr<BowlingAbility> bowlerAbility;
  /// The look of each body part, by the keys of `ModelKeyNames`.
  LookMap modelConfig;

  bool mayBowl() const { return role == "BOWLER" || role == "ALL_ROUNDER"; }

  /// A copy with its own abilities and looks. It shares `careerStats` with the original.
  std::shared_ptr<PlayerInfo> getCopy() const;
  static LookMap getCopyOfModelConfig(const LookMap& modelConfig) { return modelConfig; }

  FIELDS(keyName, name, fullName, age, dob_d, dob_m, dob_y, isRightHanded, isRightHandedBowler, battingAbility,
         careerStats, isinmultiplayer, role, country, teamBadge, battingSkill, bowlingSkill, sr, battingAccuracy,
         bowlingAccuracy, height, chest, bowlerAbility, modelConfig)
};

}  // namespace Kova::Core::Common
