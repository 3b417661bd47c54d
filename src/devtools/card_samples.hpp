#pragma once

#include <string>

#include "engine/component.hpp"
#include "engine/ui/lists.hpp"

namespace first_server {
struct MatchResultResponse;
}

/// Writes the sample answers of `DummyResponses` to the log, and shows those that have a screen.
class CardSamples : public engine::Component {
 public:
  void open();
  void close() { page.hide(); }

 private:
  void addRow(const char* name, const std::string& answer);
  void show(const std::string& answer);
  void showResult(const first_server::MatchResultResponse& result);

  Widget& page = widget<Widget>("page");
  Scroll& answers = widget<Scroll>("answers");
};
