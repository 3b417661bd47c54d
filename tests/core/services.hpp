#pragma once

#include <gtest/gtest.h>

#include "core/core_services.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/dialogs/modal_panel_large.hpp"
#include "engine/files.hpp"
#include "engine/local_server.hpp"
#include "engine/scene.hpp"
#include "game.hpp"
#include "texts.hpp"

/// The game's services as they are after a start, on a new device.
class Services : public testing::Test {
 protected:
  static void begin() {
    reopenGame();
    engine::runFrames(1);
  }
  static void answer(const char* path, const std::string& text) {
    engine::local_server::replace(path, [text](const auto&) { return engine::local_server::answer(text); });
  }
  /// The visible button with this text; null if there is none.
  static engine::ui::Button* button(const std::string& text) {
    for (const engine::Object* dialog : {&ModalPanel::Instance().object, &ModalPanelLarge::Instance().object})
      for (const char* name : {"yes", "no", "cancel", "Btn_yes", "Btn_no", "Btn_cancel"})
        if (auto* found = dynamic_cast<engine::ui::Button*>(dialog->find(name)))
          if (found->text == text && found->isActive()) return found;
    return nullptr;
  }
  static void press(const std::string& text) {
    ASSERT_TRUE(button(text)) << "no button " << text;
    button(text)->press();
  }
  /// The texts that dialog, toast and overlay show.
  static std::string told() { return textsBelow(CoreServices::instance->object); }
  /// The analytics events since the last call.
  static std::string takeEvents() {
    const auto file = engine::files::dataFolder() / "analytics.jsonl";
    const std::string events = engine::files::read(file).value_or("");
    engine::files::remove(file);
    return events;
  }
};
