#pragma once

#include <string>

#include "engine/component.hpp"
#include "engine/ui/lists.hpp"

/// Writes the known answers of a card server to the log, and shows those that have a screen of their own.
class CardSamples : public engine::Component {
 public:
  void open();
  void close() { page.hide(); }

 private:
  void addRow(const char* name, const std::string& answer);
  void show(const std::string& answer);
  void showResult(const engine::json::Value& result);

  engine::ui::Widget& page = widget<engine::ui::Widget>("page");
  engine::ui::Scroll& answers = widget<engine::ui::Scroll>("answers");
};
