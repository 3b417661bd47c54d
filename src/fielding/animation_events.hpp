#pragma once

#include "engine/component.hpp"

class GlowingWicket;

/// Switches the light in a set of stumps on when they are broken. The stumps' clips call it. A replay calls no clip
/// events: there the light follows the stumps that it shows.
class AnimationEventReciverWickets : public engine::Component {
 public:
  engine::Ref<GlowingWicket> gw;

  void CollisionAnimationEvent();
  void ResetAnimationEvent();
  void OnReplayEnd();

 private:
  void wake() override;
  void update() override;
  void followStumps();

  engine::Ref<engine::Animator> stumps;
};

/// Plays the sounds of an umpire's signals. The clips of the umpire's model call it.
class AnimationEventsUmpire : public engine::Component {
 public:
  void Six();
  void Four();
  void Wide();
  void NoBall();
  void Out();
  void FreeHit() {}
};
