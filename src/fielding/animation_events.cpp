#include "fielding/animation_events.hpp"

#include "presentation/ground/glowing_wicket.hpp"
#include "presentation/sound/sfx_manager.hpp"

void AnimationEventReciverWickets::wake() { gw = object.get<GlowingWicket>(); }
void AnimationEventReciverWickets::CollisionAnimationEvent() { gw->setEnabled(true); }
void AnimationEventReciverWickets::ResetAnimationEvent() { gw->setEnabled(false); }

void AnimationEventsUmpire::Six() { SFXManager::instance->PlaySFX(SFXManager::instance->sixEvent); }
void AnimationEventsUmpire::Four() { SFXManager::instance->PlaySFX(SFXManager::instance->fourEvent); }
void AnimationEventsUmpire::Wide() { SFXManager::instance->PlaySFX(SFXManager::instance->wideEvent); }
void AnimationEventsUmpire::NoBall() { SFXManager::instance->PlaySFX(SFXManager::instance->noBallEvent); }
void AnimationEventsUmpire::Out() { SFXManager::instance->PlaySFX(SFXManager::instance->outEvent); }

ENGINE_COMPONENT(AnimationEventReciverWickets, action(&AnimationEventReciverWickets::CollisionAnimationEvent),
                 action(&AnimationEventReciverWickets::ResetAnimationEvent))
ENGINE_COMPONENT(AnimationEventsUmpire, action(&AnimationEventsUmpire::Six), action(&AnimationEventsUmpire::Four),
                 action(&AnimationEventsUmpire::Wide), action(&AnimationEventsUmpire::NoBall),
                 action(&AnimationEventsUmpire::Out), action(&AnimationEventsUmpire::FreeHit))
