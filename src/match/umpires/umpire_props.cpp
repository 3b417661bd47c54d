#include "match/umpires/umpire_props.hpp"

#include "engine/animation/animator.hpp"
#include "engine/scene.hpp"

ENGINE_COMPONENT(UmpireCamAnimation)
ENGINE_COMPONENT(LegUmpireCamAnimation)
ENGINE_COMPONENT(UmpireShadowFix)

void UmpireCamAnimation::wake() { animator = object.getBelow<engine::Animator>(); }
void UmpireCamAnimation::enable() { animator->speed = 1; }

void UmpireShadowFix::configure(const engine::Attributes& attributes) {
  if (const auto name = attributes("of"); !name.empty()) UmpirePosition = object.scene().root().need(name);
}

void UmpireShadowFix::update() {
  if (UmpirePosition) object.setPosition(UmpirePosition->position() + engine::vec3(0, 0, 0.84f));
}
