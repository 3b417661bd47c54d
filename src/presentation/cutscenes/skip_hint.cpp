#include "presentation/cutscenes/skip_hint.hpp"

#include <utility>

#include "engine/time.hpp"

ENGINE_COMPONENT(SkipHint)

void SkipHint::show() {
  if (!instance) return;
  instance->isWanted = true;
  instance->lastWanted = engine::time::real();
}

bool SkipHint::hasJustGone() {
  constexpr double kUnseen = 0.7;
  return instance && engine::time::real() < instance->lastWanted + kUnseen;
}

void SkipHint::lateUpdate() { hint.setShown(std::exchange(isWanted, false)); }
