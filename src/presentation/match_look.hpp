#pragma once

#include <string>

#include "engine/object.hpp"

struct MatchTime;
struct PitchType;

/// Grass, pitch, sky, lights and boards as they are at one time of day, on one kind of pitch.
struct MatchLook {
  /// The match's stadium, below `parent`.
  static engine::Object& makeStadium(engine::Object& parent);
  /// False, with everything left as it was, for a time of day that is not known. Makes the floodlights, if the stadium
  /// has any at that time.
  static bool dress(engine::Object& stadium, const MatchTime& time, const PitchType& pitch);
};
