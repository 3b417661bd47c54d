#pragma once

#include "engine/component.hpp"

class Player;

/// Receives the events that a cricketer's clips raise while they play. It sits on the cricketer's model.
class AnimationEventReciever : public engine::Component {
 public:
  engine::Ref<Player> p;
  engine::Ref<engine::Animator> a;

  void ThrowEvent();
  void BatPosition();
  void EnableRootMotion();
  void DisableRootMotion();
  void ResetPlayerPosition();
  void setSpeed(float);

  void step1();
  void step2();
  void step3();
  void stepL();
  void stepR();
  void step(float);
  void wkCaught();
  void wkStumps();

 private:
  void wake() override;
  engine::Routine completedThrow();
};
