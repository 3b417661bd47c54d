#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/json.hpp"
#include "teams/model_look_config.hpp"

namespace Kova::Core::Common {

enum class BallDelivery : int;

/// The bounds of a batsman's shot power, and what it grows with each ball that does not reach the boundary.
struct BattingAbility {
  float minPower = 0;
  float maxPower = 0;
  float deltaPower = 0;

  std::shared_ptr<BattingAbility> getCopy() const;

  FIELDS(minPower, maxPower, deltaPower)
};

/// Percentages by which a computer's bowler draws his length (five, together 100) and his line (five, together 100).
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

  /// A new record with chances drawn at random, not from the match's numbers: profiles are made before any match.
  static std::shared_ptr<PlayerPitching> SetRandom();

  FIELDS(yorkPitchingChance, fullPitchingChance, goodPitchingChance, shortPitchingChance, veryShortPitchingChance,
         off1PitchingChance, off2PitchingChance, mid1PitchingChance, mid2PitchingChance, leg1PitchingChance)
};

/// What a cricketer bowls, how fast, and how much it turns or swings.
struct BowlingAbility {
  // Set from the style when the profile is built; a later change of style leaves them.
  bool isFastBowler = false;
  bool isSpinBowler = false;
  bool isMediumPaceBowler = false;
  /// km/h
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

  bool islegSpinBowler() const;
  /// The copy shares the pitching chances.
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

/// The profile of one cricketer as the databases and the user's edits describe him. Teams share profiles.
struct PlayerInfo {
  using LookMap = std::map<std::string, ModelLookConfig>;

  std::string keyName;
  std::string name;
  /// Shown on cards and lists. Equals `name` unless somebody writes it directly.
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
  /// Code of the player's side, for example "IND".
  std::string country;
  std::string teamBadge;
  /// Percent.
  int battingSkill = 0;
  int bowlingSkill = 0;
  float sr = 0;
  float battingAccuracy = 0;
  float bowlingAccuracy = 0;
  /// Inches, as `chest`.
  float height = 0;
  float chest = 0;
  std::shared_ptr<BowlingAbility> bowlerAbility;
  /// The look of each body part, by the keys of `ModelKeyNames`.
  LookMap modelConfig;

  bool mayBowl() const { return role == "BOWLER" || role == "ALL_ROUNDER"; }

  /// Abilities and looks are copied, the career figures are shared.
  std::shared_ptr<PlayerInfo> getCopy() const;
  static LookMap getCopyOfModelConfig(const LookMap& modelConfig) { return modelConfig; }

  FIELDS(keyName, name, fullName, age, dob_d, dob_m, dob_y, isRightHanded, isRightHandedBowler, battingAbility,
         careerStats, isinmultiplayer, role, country, teamBadge, battingSkill, bowlingSkill, sr, battingAccuracy,
         bowlingAccuracy, height, chest, bowlerAbility, modelConfig)
};

}  // namespace Kova::Core::Common
