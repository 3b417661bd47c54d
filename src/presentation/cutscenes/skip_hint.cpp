#include "presentation/cutscenes/skip_hint.hpp"

#include <utility>

ENGINE_COMPONENT(SkipHint)

void SkipHint::show() {
  if (instance) instance->isWanted = true;
}

void SkipHint::lateUpdate() { hint.setShown(std::exchange(isWanted, false)); }
