#include "shell/widgets/graphics_raycaster_handling_on_visible.hpp"

#include "engine/ui/ui.hpp"

ENGINE_COMPONENT(GraphicsRaycasterHandlingOnVisible)

void GraphicsRaycasterHandlingOnVisible::start() {
  constexpr float kLongest = 10;
  menu.touchable = false;
  run(openWhenSeen(thisRun->hasSeenMenu ? 1.0f : 2.0f), engine::WhenHidden::goesOn);
  thisRun->hasSeenMenu = true;
  later(kLongest, [this] { menu.touchable = true; });
}

engine::Routine GraphicsRaycasterHandlingOnVisible::openWhenSeen(float wait) {
  co_await engine::until([this] { return isVisible(); });
  co_await engine::seconds(wait);
  menu.touchable = true;
}

/// True where at least one corner of the menu is on the screen.
bool GraphicsRaycasterHandlingOnVisible::isVisible() const {
  const engine::ui::Rect own = menu.rect();
  const engine::vec2 screen = engine::ui::screenUnits();
  for (const engine::vec2 corner :
       {own.at, own.end(), engine::vec2(own.at.x, own.end().y), engine::vec2(own.end().x, own.at.y)})
    if (corner.x >= 0 && corner.y >= 0 && corner.x <= screen.x && corner.y <= screen.y) return menu.isActive();
  return false;
}
