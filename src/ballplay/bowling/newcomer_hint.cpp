#include "ballplay/bowling/newcomer_hint.hpp"

#include "engine/preferences.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/read.hpp"
#include "shell/widgets/widgets_below.hpp"

namespace preferences = engine::preferences;

ENGINE_COMPONENT(NewcomerHint)

void NewcomerHint::configure(const engine::Attributes& attributes) {
  lesson = attributes("lesson");
  button = attributes("button");
  engine::ui::Reader{attributes}.number("presses", presses);
}

void NewcomerHint::start() {
  const std::string key = "practised_" + lesson;
  const auto hideFrom = [this](int pressed) {
    if (pressed >= presses) object.destroy();
  };
  control = dynamic_cast<engine::ui::Button&>(nearestNamed(object, button));
  control->pressed.join(*this, [key, hideFrom] {
    preferences::set(key, preferences::getInt(key) + 1);
    hideFrom(preferences::getInt(key));
  });
  hideFrom(preferences::getInt(key));
}

/// Shows the hint only while the button can be pressed, and never to a user who only watches.
void NewcomerHint::lateUpdate() {
  auto& hint = dynamic_cast<engine::ui::Widget&>(object);
  hint.opacity = control->isActive() && hint.parentWidget()->isWithinReach() ? 1 : 0;
}
