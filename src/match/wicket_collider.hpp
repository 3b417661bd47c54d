#pragma once

#include "engine/single.hpp"

class GlowingWicket;
/// The space of the striker's stumps: a delivery that enters it bowls him. Also owns the animators of both sets.
class WicketCollider : public engine::Single<WicketCollider> {
 public:
  static inline engine::Ref<WicketCollider>& wcl = instance;

  // The stumps at the striker's end, and those at the bowler's.
  engine::Ref<engine::Animator> wickets;
  engine::Ref<engine::Animator> bowlerWickets;
  engine::Ref<GlowingWicket> glw;
  /// The ball has hit these stumps on this delivery.
  bool hitWicket = false;
  /// A touch is being dealt with; further ones are ignored.
  bool runningCollisionCode = false;

  void collisionCode(engine::Collider& c);
  /// Bowls the striker in a realtime match, because the other device has seen it.
  void GetBowled() { touch(); }
  /// Puts up both sets of stumps. They lie as a ball has left them until the next one is prepared.
  void resetWickets();
  /// Breaks the stumps at which the last ball of a resumed match got a batsman out, if he has yet to walk off.
  void breakAsSaved();
  /// Scores a run out, because the keeper has broken these stumps before the striker was back.
  void collisionFromStumping(engine::Collider& c);

 private:
  void wake() override;
  void triggerEnter(engine::Collider& other) override { collisionCode(other); }
  void triggerStay(engine::Collider& other) override { collisionCode(other); }
  void triggerExit(engine::Collider& other) override { collisionCode(other); }

  void touch();
  void bowl();
  engine::Routine _switchToUmpire();

  engine::RoutineHandle _switchToUmpire_instance;
};
