#pragma once

#include "engine/component.hpp"

class GlowingWicket;

/// On a set of stumps: its clips light it when it is broken.
class AnimationEventReciverWickets : public engine::Component {
 public:
  engine::Ref<GlowingWicket> gw;

  void CollisionAnimationEvent();
  void ResetAnimationEvent();

 private:
  void wake() override;
};

/// On an umpire's model: the sounds of his signals.
class AnimationEventsUmpire : public engine::Component {
 public:
  void Six();
  void Four();
  void Wide();
  void NoBall();
  void Out();
  void FreeHit() {}
};
