#pragma once

#include <functional>
#include <map>

#include "engine/component.hpp"
#include "engine/input.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"

/// The direction of a swipe on the screen, in pixels: x right, y up.
class SwipeGesture {
 public:
  engine::vec3 direction{0};

  /// Whether the cosine of the angle between both directions is above the threshold.
  bool IsInDirection(engine::vec3 wanted, float magnitudeThreshold) const;
};

/// Turns each finger's movement over the match into at most one swipe, which everybody can read for one frame. Once the
/// bowler lets go of the ball, a finger that is still down has another one.
class Swipe : public engine::Single<Swipe> {
 public:
  static inline engine::Ref<Swipe>& swipe = instance;
  /// The latest one.
  static inline engine::PerGame<SwipeGesture> swipeGesture;
  static inline engine::PerGame<bool> isSwipeAvailable = false;

  /// Pixels that a finger must move: a quarter of an inch.
  float minSwipeLength = 50;
  std::map<int, engine::Touch> began;
  std::map<int, engine::Touch> moved;
  std::map<int, bool> isProcessed;
  engine::Touch beganT;

  static void SetActive(bool state);
  /// Fingers that are down may make another swipe, which begins where they are now.
  void beginAnew();

 private:
  void start() override { minSwipeLength = engine::input::dpi() * 0.25f; }
  void update() override;
  void evaluate(const engine::Touch& touch);
  void forget(int finger);
};

/// Swipes to the left and right over a panel.
class SwipeDetector : public engine::Component {
 public:
  engine::Ref<engine::Object> parentObject;
  // Pixels.
  float minSwipeDistX = 100;
  float minSwipeDistY = 100;
  /// Where the finger that landed last began.
  engine::vec2 startPos{0};
  std::function<void()> onSwipeLeft;
  std::function<void()> onSwipeRight;

  void addCallbackMethods(std::function<void()> left, std::function<void()> right);

 private:
  void wake() override;
  void update() override;
};
