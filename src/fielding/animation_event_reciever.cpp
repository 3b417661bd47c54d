#include "fielding/animation_event_reciever.hpp"

#include "engine/animation/animator.hpp"
#include "fielding/an_hash.hpp"
#include "fielding/player.hpp"
#include "hud/pause_menu.hpp"
#include "match/innings/innings.hpp"
#include "presentation/sound/sfx_manager.hpp"
#include "teams/team.hpp"

void AnimationEventReciever::wake() {
  p = object.parent() ? object.parent()->get<Player>() : nullptr;
  a = object.get<engine::Animator>();
}

void AnimationEventReciever::ThrowEvent() {
  p->hasCompletedThrowEvent = true;
  run(completedThrow());
}
engine::Routine AnimationEventReciever::completedThrow() {
  co_await engine::seconds(0.5f);
  p->hasCompletedThrowEvent = false;
}

void AnimationEventReciever::BatPosition() {
  if (const auto& striker = Innings::instance->battingTeam->currentBatsman)
    striker->animator->setBool(AnHash::BT_Helmet, false);
  PauseMenu::EnablePauseBtn();
}

void AnimationEventReciever::EnableRootMotion() { a->rootMotion = true; }
void AnimationEventReciever::DisableRootMotion() { a->rootMotion = false; }
void AnimationEventReciever::ResetPlayerPosition() { object.setLocalPose({}); }
void AnimationEventReciever::setSpeed(float) { a->speed = 1; }

namespace {
void play(const std::string& event) { SFXManager::instance->PlaySFX(event); }
}  // namespace

void AnimationEventReciever::step1() { play(SFXManager::instance->step1Event); }
void AnimationEventReciever::step2() { play(SFXManager::instance->step2Event); }
void AnimationEventReciever::step3() { play(SFXManager::instance->step3Event); }
void AnimationEventReciever::stepL() { play(SFXManager::instance->stepLEvent); }
void AnimationEventReciever::stepR() { play(SFXManager::instance->stepREvent); }
void AnimationEventReciever::step(float) { stepL(); }
void AnimationEventReciever::wkCaught() { play(SFXManager::instance->keeperCaughtEvent); }
void AnimationEventReciever::wkStumps() { play(SFXManager::instance->keeperStumpsEvent); }

ENGINE_COMPONENT(AnimationEventReciever,
                 ACTIONS(ThrowEvent, BatPosition, EnableRootMotion, DisableRootMotion, ResetPlayerPosition, setSpeed,
                         step1, step2, step3, stepL, stepR, step, wkCaught, wkStumps))
