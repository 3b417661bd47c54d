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

  /// True where the cosine of the angle to `wanted` is above the threshold.
  bool IsInDirection(engine::vec3 wanted, float magnitudeThreshold) const;
};

/// Turns the movement of each finger into at most one swipe, which can be read for one frame. When the bowler releases
/// the ball, a finger that is still down can make another swipe.
class Swipe : public engine::Single<Swipe> {
 public:
  static inline engine::Ref<Swipe>& swipe = instance;
  /// The latest swipe.
  static inline engine::PerGame<SwipeGesture> swipeGesture;
  static inline engine::PerGame<bool> isSwipeAvailable = false;

  /// The shortest swipe in pixels: a quarter of an inch.
  float minSwipeLength = 50;
  std::map<int, engine::Touch> began;
  std::map<int, engine::Touch> moved;
  std::map<int, bool> isProcessed;
  engine::Touch beganT;

  static void SetActive(bool state);
  /// Lets fingers that are down make another swipe, starting where they are now.
  void beginAnew();

 private:
  void start() override { minSwipeLength = engine::input::dpi() * 0.25f; }
  void update() override;
  void evaluate(const engine::Touch& touch);
  void forget(int finger);
};

/// Detects swipes to the left and right on a panel.
class SwipeDetector : public engine::Component {
 public:
  engine::Ref<engine::Object> parentObject;
  // The shortest swipe, in pixels.
  float minSwipeDistX = 100;
  float minSwipeDistY = 100;
  /// Where the last finger touched the screen.
  engine::vec2 startPos{0};
  std::function<void()> onSwipeLeft;
  std::function<void()> onSwipeRight;

  void addCallbackMethods(std::function<void()> left, std::function<void()> right);

 private:
  void wake() override;
  void update() override;
};
