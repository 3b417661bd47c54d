#include "ballplay/bounce_at.hpp"

#include "ballplay/bowler_manager.hpp"
#include "engine/graphics/renderer.hpp"
#include "engine/time.hpp"
#include "fielding/player.hpp"
#include "pvp/card.hpp"
#include "pvp/pvp_manager.hpp"

engine::Ref<BounceAt> BounceAt::bt;

namespace {

constexpr float kWidth = 0.9f;
constexpr float kTurn = 120;  // degrees a second

bool isCardMode() { return PvPManager::instance->isUserPlayingPvPMode; }

/// The worse he aims, the larger the spot that he may hit.
float scaleOfAim() {
  const auto& card = BowlerManager::bm->currentBowler->playerCard;
  const float accuracy = card && !card->bowlingAccuracy.empty() ? card->bowlingAccuracy.front() : 0;
  return 1.5f * (1.5f - 0.9f * engine::clamp01(accuracy));
}

}  // namespace

BounceAt::BounceAt()
    : mesh((new engine::Object("marker", &object))
               ->add<engine::MeshRenderer>(engine::findMesh("ground_quad"), engine::findMaterial("bounce_marker"))) {
  mesh.castsShadow = false;
  mesh.object.setLocalPosition({0, 0.015f, 0});
  setScale(1);
}

void BounceAt::wake() {
  bt = this;
  stopAnimating();
  hidePointer();
}

void BounceAt::setScale(float scale) { mesh.object.setLocalScale(engine::vec3(kWidth * scale)); }

void BounceAt::showPointer() {
  mesh.setEnabled(true);
  if (isCardMode()) setScale(scaleOfAim());
}

void BounceAt::hidePointer() {
  mesh.setEnabled(false);
  if (isCardMode()) setScale(1);
}

void BounceAt::startAnimating() {
  if (isCardMode()) {
    object.show();
    return showPointer();
  }
  isAnimating = true;
}

void BounceAt::stopAnimating() {
  isAnimating = false;
  if (isCardMode()) setScale(1);
}

void BounceAt::updateAnimation() {
  if (isAnimating)
    mesh.object.setLocalRotation(engine::euler({0, kTurn * engine::time::delta(), 0}) *
                                 mesh.object.localPose().rotation);
}
