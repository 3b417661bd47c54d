#include "engine/component.hpp"
#include "engine/global.hpp"
#include "engine/ui/ui.hpp"
#include "engine/ui/widget.hpp"

/// Blocks the main menu for touches until it has been on the screen for a second. It belongs on the menu's own widget.
class GraphicsRaycasterHandlingOnVisible : public engine::Component {
  /// Remembers whether the menu was open in this run: the first time it is blocked for two seconds.
  struct Run {
    bool hasSeenMenu = false;
  };
  static inline engine::Global<Run> thisRun;

  void start() override {
    constexpr float kLongest = 10;
    menu.touchable = false;
    run(openWhenSeen(thisRun->hasSeenMenu ? 1.0f : 2.0f), engine::WhenHidden::goesOn);
    thisRun->hasSeenMenu = true;
    later(kLongest, [this] { menu.touchable = true; });
  }

  /// True where at least one corner of the menu is on the screen.
  bool isVisible() const {
    const engine::ui::Rect own = menu.rect();
    const engine::vec2 screen = engine::ui::screenUnits();
    for (const engine::vec2 corner :
         {own.at, own.end(), engine::vec2(own.at.x, own.end().y), engine::vec2(own.end().x, own.at.y)})
      if (corner.x >= 0 && corner.y >= 0 && corner.x <= screen.x && corner.y <= screen.y) return menu.isActive();
    return false;
  }

  engine::Routine openWhenSeen(float wait) {
    co_await engine::until([this] { return isVisible(); });
    co_await engine::seconds(wait);
    menu.touchable = true;
  }

  Widget& menu = dynamic_cast<Widget&>(object);
};

ENGINE_COMPONENT(GraphicsRaycasterHandlingOnVisible)
