#pragma once

#include "engine/object.hpp"

struct MatchTime;
struct PitchType;

/// Grass, pitch, sky, lights, boards and crowd as they are at one time of day, on one kind of pitch.
struct MatchLook {
  /// The match's stadium, below `parent`.
  static engine::Object& makeStadium(engine::Object& parent);
  /// Makes the floodlights too, if the stadium has any at that time, and returns them. A time of day that is not known
  /// leaves everything as it was.
  static engine::Object* dress(engine::Object& stadium, const MatchTime& time, const PitchType& pitch);
};
