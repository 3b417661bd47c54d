#include "presentation/ground/glowing_wicket.hpp"

#include "engine/time.hpp"
#include "match/in_play.hpp"

ENGINE_COMPONENT(GlowingWicket)

void GlowingWicket::wake() {
  for (const char* stump : {"stumpL", "stumpM", "stumpR"}) {
    stumpRender.push_back(&anchor(stump).component<engine::MeshRenderer>());
    quads.push_back(&anchor(stump).need("glow"));
  }
}

void GlowingWicket::update() {
  if (isTestMatch()) return;
  glowingTimer += engine::time::delta();
  if (glowingTimer < 1) {
    light(true);
    glowingTimer += 1;
  } else if (glowingTimer >= 1.5f && glowingTimer < 2) {
    light(false);
  } else if (glowingTimer >= 2.5f) {
    glowingTimer = 0;
  }
}

void GlowingWicket::disable() {
  glowingTimer = 0;
  light(false);
}

void GlowingWicket::light(bool on) {
  if (std::exchange(isLit, on) == on) return;
  for (engine::MeshRenderer* stump : stumpRender) stump->setMaterial(on ? glowingOnMaterial : glowingOffMaterial);
  for (engine::Object* quad : quads) quad->setShown(on);
}
