#pragma once

#include "engine/maths.hpp"

/// What everything around the grass is made of: bands of one texture, each of which repeats along its length.
enum class Band { dark, concrete, seats, wall, glass, ribbon, under, roof, brick, windows, leaves, count };

/// Where a band lies on the texture, and how many metres one round of it is long.
struct Strip {
  float low, high;  // texture coordinates
  float length;
  float height;  // metres that the band shows
};
Strip strip(Band band);
