#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/input.hpp"
#include "engine/scene.hpp"
#include "engine/ui/ui.hpp"

/// A player's mouse on the controls. Places are pixels, y up.
namespace hands {

/// Where no control lies.
inline constexpr engine::vec2 kFreeSpot{640, 420};

/// The one of that name that is in sight.
inline engine::ui::Widget& widget(std::string_view name) {
  auto* found = dynamic_cast<engine::ui::Widget*>(engine::findObject(name));
  if (!found) throw std::runtime_error("'" + std::string(name) + "' is not shown");
  return *found;
}
inline engine::vec2 middle(const engine::ui::Widget& of) { return engine::ui::toPixel(of.rect().centre()); }
inline engine::vec2 middle(std::string_view name) { return middle(widget(name)); }

/// Takes three frames: down, across, up.
inline void drag(engine::vec2 from, engine::vec2 way) {
  engine::input::touch(0, engine::TouchPhase::began, from);
  engine::input::touch(0, engine::TouchPhase::moved, from + way);
  engine::input::touch(0, engine::TouchPhase::ended, from + way);
  engine::runFrames(3);
}
inline void tap(engine::vec2 at) { drag(at, {0, 0}); }
inline void tap(std::string_view name) { tap(middle(name)); }

/// Takes the turn that he is offered; `placeMark` may move the mark on the pitch. Under joystick he chooses this
/// delivery of the list; he waits so many frames before each press.
inline void bowl(std::size_t delivery, int wait, const std::function<void()>& placeMark) {
  const bool isSwipe = engine::findObject("stopButton");
  if (isSwipe) {
    placeMark();
    tap("stopButton");
  } else {
    engine::ui::Widget& list = widget("deliveryItems");
    tap(middle(dynamic_cast<engine::ui::Widget&>(list.child(delivery % list.childCount()))));
    for (const char* slider : {"legTurnSlider", "offTurnSlider", "legOffSlider"})
      if (engine::findObject(slider)) tap(middle(dynamic_cast<engine::ui::Widget&>(widget(slider).need("handle"))));
    placeMark();
  }
  engine::runFrames(wait);
  tap(isSwipe ? "stopButton" : "okButton");
}

/// As somebody does for the first time: he leaves the mark where it is.
inline void bowlUnaimed(std::size_t delivery, int wait) {
  bowl(delivery, wait, [] {});
}

}  // namespace hands
