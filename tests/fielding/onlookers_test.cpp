#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "engine/animation/animator.hpp"
#include "fielding/hits.hpp"

using engine::flat;
using engine::vec3;

namespace {

std::vector<Player*> fielders() {
  std::vector<Player*> men;
  for (const auto& player : Match::mmd->currentInnings->bowlingTeam->rosterPlayers)
    if (player->data->isFielder()) men.push_back(player);
  return men;
}

/// Metres from where the rules have a man to where he is seen.
float away(const Player& man) {
  return glm::distance(flat(man.animator->object.position()), flat(man.object.position()));
}

bool isTrying(const Player& man) {
  const auto coming = man.animator->entering();
  return (coming ? coming : man.animator->state()).name.ends_with("Late");
}

}  // namespace

TEST(Onlookers, MoveWithEachHitAndAreBackForTheNext) {
  HitWorld world;
  engine::Random random(7);
  constexpr int kHits = 150;
  int idle = 0, moved = 0, tries = 0;
  for (int i = 0; i < kHits; ++i) {
    world.hit(randomHit(random));
    std::map<Player*, vec3> places;
    std::set<const Player*> trying;
    for (Player* man : fielders()) places[man] = man->object.position();
    for (int frame = 0; frame < 150 && Innings::instance->inningStates() != InningStates::Umpire; ++frame) {
      engine::runFrame();
      for (const auto& [man, place] : places)
        if (isTrying(*man)) trying.insert(man);
    }
    tries += static_cast<int>(trying.size());
    for (const auto& [man, place] : places) {
      if (man->object.position() != place) continue;  // the rules have sent him somewhere
      ++idle;
      moved += away(*man) > 0.3f;
    }
    Innings::instance->ChangeState(InningStates::beginState, "test");
    engine::runFrame();
    for (const Player* man : fielders()) {
      const vec3 figure = man->animator->object.localPose().position;
      EXPECT_LT(std::abs(figure.x), 0.01f) << "after hit " << i;
      EXPECT_LT(figure.z, 0.05f) << "after hit " << i << ": he may stand farther back, to walk in";
    }
  }
  EXPECT_GT(idle, 4 * kHits);
  EXPECT_GT(moved, 0.7f * static_cast<float>(idle));
  EXPECT_GT(tries, 1) << "men whom a ball passes throw themselves at it";
}
