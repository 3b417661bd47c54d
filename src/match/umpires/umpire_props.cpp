#include "match/umpires/umpire_props.hpp"

#include "engine/animation/animator.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/scene.hpp"
#include "match/umpires/leg_umpire.hpp"
#include "match/umpires/umpire.hpp"

ENGINE_COMPONENT(UmpireCamAnimation)
ENGINE_COMPONENT(LegUmpireCamAnimation)
ENGINE_COMPONENT(UmpireShadowFix)

void UmpireCamAnimation::wake() { animator = object.getBelow<engine::Animator>(); }

void UmpireCamAnimation::enable() {
  animator->speed = 1;
  view.openForUmpire(object.position(), umpire().position(), object.component<engine::Camera>().fieldOfView);
}
const engine::Object& UmpireCamAnimation::umpire() const { return Umpire::ump->object; }
const engine::Object& LegUmpireCamAnimation::umpire() const { return LegUmpire::legUmp->object; }

void UmpireShadowFix::configure(const engine::Attributes& attributes) {
  if (const auto name = attributes("of"); !name.empty()) UmpirePosition = object.scene().root().need(name);
}

void UmpireShadowFix::update() {
  if (UmpirePosition) object.setPosition(UmpirePosition->position() + engine::vec3(0, 0, 0.84f));
}
