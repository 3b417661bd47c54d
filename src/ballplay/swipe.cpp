#include "ballplay/swipe.hpp"

#include "core/debugging/my_debug.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "hud/standstill.hpp"
#include "match/match.hpp"

using engine::Touch;
using engine::TouchPhase;

ENGINE_COMPONENT(Swipe)
ENGINE_COMPONENT(SwipeDetector)

bool SwipeGesture::IsInDirection(engine::vec3 wanted, float magnitudeThreshold) const {
  return glm::dot(engine::unit(wanted), engine::unit(direction)) > magnitudeThreshold;
}

void Swipe::SetActive(bool state) {
  if (swipe) swipe->object.setShown(state);
}

void Swipe::update() {
  isSwipeAvailable = false;
  if (Standstill::isOn()) return beginAnew();  // a click that resumes the match is not a stroke
  if (Match::mmd && Match::mmd->HasJoyStickControl()) return;
  for (const Touch& touch : engine::input::touches()) {
    switch (touch.phase) {
      case TouchPhase::began:
        began[touch.finger] = touch;
        moved.erase(touch.finger);
        isProcessed[touch.finger] = false;
        break;
      case TouchPhase::moved:
        evaluate(touch);
        break;
      case TouchPhase::ended:
        evaluate(touch);
        forget(touch.finger);
        break;
      case TouchPhase::cancelled:
        forget(touch.finger);
        break;
      case TouchPhase::stationary:
        break;
    }
  }
}

void Swipe::evaluate(const Touch& touch) {
  moved.try_emplace(touch.finger, touch);
  beganT = began.try_emplace(touch.finger, touch).first->second;  // the finger may have landed while swipes were off
  if (isProcessed[touch.finger]) return;
  const engine::vec2 way = touch.position - beganT.position;
  if (glm::length(way) <= minSwipeLength) return;
  isProcessed[touch.finger] = true;
  swipeGesture.direction = {way, 0};
  isSwipeAvailable = !(ModalPanel::modalPanel && ModalPanel::modalPanel->isShowing());
}

void Swipe::beginAnew() {
  began.clear();
  moved.clear();
  isProcessed.clear();
  for (const Touch& touch : engine::input::touches()) began[touch.finger] = touch;
}

void Swipe::forget(int finger) {
  began.erase(finger);
  moved.erase(finger);
  isProcessed.erase(finger);
}

void SwipeDetector::addCallbackMethods(std::function<void()> left, std::function<void()> right) {
  onSwipeLeft = std::move(left);
  onSwipeRight = std::move(right);
}

void SwipeDetector::wake() {
  if (!parentObject) parentObject = &object;
}

void SwipeDetector::update() {
  if (!parentObject || !parentObject->isShown()) return;
  for (const Touch& touch : engine::input::touches()) {
    if (touch.phase == TouchPhase::began) startPos = touch.position;
    if (touch.phase != TouchPhase::ended) continue;
    const engine::vec2 way = touch.position - startPos;
    if (std::abs(way.y) > minSwipeDistY) MyDebug::log("a swipe up or down");
    if (std::abs(way.x) <= minSwipeDistX) continue;
    if (const auto& action = way.x < 0 ? onSwipeLeft : onSwipeRight) action();
  }
}
