#include "presentation/cameras/clear_view.hpp"

#include <algorithm>

#include "fielding/player.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/team.hpp"
#include "match/umpires/leg_umpire.hpp"
#include "match/umpires/umpire.hpp"

using engine::vec3;

namespace {

/// By half a man near the camera, and by both men near the one who is shown.
bool hides(vec3 place, vec3 eye, vec3 at) {
  const vec3 way = engine::flat(at - eye), there = engine::flat(place - eye);
  const float share = glm::dot(there, way) / std::max(0.01f, glm::dot(way, way));
  return share > 0 && share < 0.97f && glm::distance(there, way * share) < 0.3f + 0.5f * share;
}

}  // namespace

void ClearView::open(vec3 eye, vec3 from, vec3 to, const Player* shown) {
  constexpr int kSteps = 12;
  end();
  const auto look = [&](engine::Object& who) {
    for (int i = 0; i <= kSteps; ++i)
      if (hides(who.position(), eye, engine::lerp(from, to, static_cast<float>(i) / kSteps))) return leaveOut(who);
  };
  const Innings& innings = *Match::mmd->currentInnings;
  for (const Team* side : {innings.battingTeam.get(), innings.bowlingTeam.get()})
    for (const auto& player : side->rosterPlayers)
      if (player.get() != shown) look(player->object);
  look(Umpire::ump->object);
  if (LegUmpire::legUmp) look(LegUmpire::legUmp->object);
}

void ClearView::leaveOut(engine::Object& who) {
  layersBefore.emplace_back(who, who.layer);
  who.layer = engine::Object::kUnseen;
  for (engine::Object* child : who.children()) leaveOut(*child);
}

void ClearView::end() {
  for (const auto& [object, layer] : layersBefore)
    if (object) object->layer = layer;
  layersBefore.clear();
}
