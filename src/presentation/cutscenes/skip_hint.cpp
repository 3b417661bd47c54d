#include "presentation/cutscenes/skip_hint.hpp"

#include <utility>

#include "engine/ui/ui.hpp"

ENGINE_COMPONENT(SkipHint)

void SkipHint::show() {
  engine::ui::wantTap();
  if (instance) instance->isWanted = true;
}

void SkipHint::lateUpdate() { hint.setShown(std::exchange(isWanted, false)); }
