#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/json.hpp"

/// A pitch: how much it turns, swings and bounces.
struct PitchType {
  /// "DRY", "DUSTY" or "GREEN"
  std::string name;
  std::string camelCase;
  float spinFactor = 0;
  float swingFactor = 0;
  float bounceFactor = 0;
  float ballSpeedFactor = 0;

  static const PitchType DRY;
  static const PitchType DUSTY;
  static const PitchType GREEN;
  static const std::array<const PitchType*, 3> allPitches;

  /// The pitch with this name; DRY if there is none. Capitals do not matter.
  static const PitchType& getPitch(std::string_view name);
  static int getPitchIndex(const PitchType& pitch);

  bool operator==(const PitchType& other) const { return name == other.name; }

  FIELDS(name, camelCase, spinFactor, swingFactor, bounceFactor)
};

/// A time of day.
struct MatchTime {
  enum class TimeIndex : std::uint8_t { Morning, Afternoon, Evening, Dusk, Night };

  /// "DAY", "AFTERNOON", "EVENING", "DUSK" or "NIGHT"
  std::string name;
  std::string camelCase;

  static const MatchTime MORNING;
  static const MatchTime AFTERNOON;
  static const MatchTime EVENING;
  static const MatchTime DUSK;
  static const MatchTime NIGHT;
  /// In the order of `TimeIndex`.
  static const std::array<const MatchTime*, 5> allPitches;

  /// The time of day with this name; MORNING if there is none. Capitals do not matter.
  static const MatchTime& getMatchtime(std::string_view name);
  static TimeIndex getMatchtimeIndex(const MatchTime& time);

  bool isNightMode() const { return *this == NIGHT; }
  bool operator==(const MatchTime& other) const { return name == other.name; }

  FIELDS(name, camelCase)
};
