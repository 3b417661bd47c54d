#pragma once

#include "engine/maths.hpp"

/// The materials of everything around the grass. Each is a band of one texture, and is repeated along its length.
enum class Band { dark, concrete, seats, wall, glass, ribbon, under, roof, brick, windows, leaves, count };

/// Where a band is on the texture, and how long it is in metres before it is repeated.
struct Strip {
  float low, high;  // texture coordinates
  float length;
  float height;  // the height that the band shows, in metres
};
Strip strip(Band band);
