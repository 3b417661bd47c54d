#pragma once

#include "engine/component.hpp"

namespace engine {
class Animator;
}

/// The striker's stumps, which know when he is bowled. Also owns the animators of both sets.
class WicketCollider : public engine::Component {
 public:
  static engine::Ref<WicketCollider> wcl;

  engine::Ref<engine::Animator> wickets;
  engine::Ref<engine::Animator> bowlerWickets;
  /// The ball has hit these stumps on this delivery.
  bool hitWicket = false;
  /// A touch is being dealt with; further ones are ignored.
  bool runningCollisionCode = false;

  void resetWickets();

 private:
  void wake() override { wcl = this; }
};
