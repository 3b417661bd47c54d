#pragma once

#include <string>
#include <string_view>

#include "core/modal_panel.hpp"
#include "engine/scene.hpp"
#include "engine/ui/widget.hpp"
#include "shell/widgets/widgets_below.hpp"

/// What the text of that name says, on the open scene or below an object.
inline const std::string& textOf(std::string_view name, const engine::Object& below = engine::currentScene().root()) {
  return dynamic_cast<engine::ui::Text&>(below.need(name)).text;
}

/// All that can be read below an object, with `end` behind each text.
inline std::string textsBelow(const engine::Object& object, std::string_view end = {}) {
  std::string all;
  for (const engine::ui::Text* text : widgetsBelow<engine::ui::Text>(object))
    if (text->isActive()) all.append(text->text).append(end);
  return all;
}

/// What a dialog asks or tells; empty while there is none.
inline std::string dialog() {
  return ModalPanel::Instance().isShowing() ? textOf("question", ModalPanel::Instance().object) : "";
}
