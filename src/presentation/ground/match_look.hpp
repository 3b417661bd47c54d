#pragma once

#include "engine/object.hpp"

struct MatchTime;
struct PitchType;

/// Gives grass, pitch, sky, lights, boards and crowd the look of one time of day and one kind of pitch.
struct MatchLook {
  /// Builds the match's stadium below `parent`.
  static engine::Object& makeStadium(engine::Object& parent);
  /// Applies the look. Builds the floodlights too, if the stadium has any at that time, and returns them. An unknown
  /// time of day leaves everything as it was.
  static engine::Object* dress(engine::Object& stadium, const MatchTime& time, const PitchType& pitch);
};
