#pragma once

#include <string>

#include "ballplay/batting/shot_base.hpp"

/// A stroke as the other device of a realtime match can repeat it.
struct Stroke {
  // The chosen stroke.
  /// Names a shot of the shot library; empty where the batsman let the ball pass.
  std::string shot;
  bool couldHitPerfectFrame = false;
  bool couldBeHit = false;
  float elevation = 0;
  engine::vec3 meetingPoint{0};
  int impactIndex = 0;
  float xBlendFactor = 0;
  float yBlendFactor = 0;
  float score = 0;
  engine::vec3 swipe{0};
  Kova::Core::BattingSystem::SHOT_TYPE type = Kova::Core::BattingSystem::SHOT_TYPE::NONE;
  Kova::Core::BattingSystem::SHOT_FOOT foot = Kova::Core::BattingSystem::SHOT_FOOT::NONE;
  // Depth (z) of the ball when the stroke was chosen, and when the batsman swiped.
  float chosenAt = 0;
  float swipedAt = 0;

  // The contact with the bat or with the batsman's body. `velocity` is 0 until then.
  engine::vec3 start{0};
  engine::vec3 velocity{0};
  float timing = 0;
  /// Off a thin edge, which the keeper may hold, or off a thick one.
  bool isSnick = false, isEdge = false;
  /// The ball has struck the batsman's body.
  bool hitsBody = false;

  bool hasContact() const { return velocity != engine::vec3(0); }
};
