#pragma once

#include <string>

#include "engine/animation/animator.hpp"
#include "engine/component.hpp"

class Player;

/// Tells how fast the batsman at the crease moves.
class AnimatorSpeedReporter : public engine::Component {
 public:
  bool reportSpeed = true;
  engine::Ref<engine::Animator> animator;
  std::string animatorSpeedString;

  /// None outside of a match, and between two batsmen.
  static Player* currentBatsman();

 private:
  void update() override;
};
