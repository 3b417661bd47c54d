#include "fielding/hits.hpp"

#include <gtest/gtest.h>

#include <map>

TEST(Hits, AllEndInTime) {
  HitWorld world;
  engine::Random random(7);
  for (int i = 0; i < 500; ++i) {
    const Hit hit = randomHit(random);
    const auto outcome = world.play(hit);
    ASSERT_GE(outcome.time, 0) << i << ": " << hit.stroke << ' ' << hit.direction << ' ' << hit.launch << ' '
                               << hit.speed << " hangs in " << InningStates::getStateFromHash(outcome.stuckIn);
  }
}
