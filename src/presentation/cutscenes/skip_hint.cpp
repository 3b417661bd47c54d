#include "presentation/cutscenes/skip_hint.hpp"

#include <utility>

#include "engine/ui/ui.hpp"
#include "engine/window.hpp"
#include "hud/game_hud.hpp"

ENGINE_COMPONENT(SkipHint)

void SkipHint::show() {
  engine::ui::wantTap();
  if (instance) instance->isWanted = true;
}

void SkipHint::lateUpdate() {
  hint.setShown(std::exchange(isWanted, false) && (hint.isShown() || !engine::isPictureHeld()));
  constexpr float kTop = 40, kBelowPause = 84;
  hint.offset.y = GameHUD::instance && GameHUD::instance->showsPauseButton() ? kBelowPause : kTop;
}
