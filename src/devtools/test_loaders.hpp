#pragma once

#include "engine/component.hpp"
#include "engine/ui/ui.hpp"

class TournamentTestingScroll;

/// The page of the test data, and the button that leads to it.
class TestLoaders : public engine::Component {
 public:
  void open() { page.show(); }
  void close() { page.hide(); }
  void startMatch();
  void askForUsers();
  // Of the first tournament, after its group stage has begun.
  void showTable();
  void showMatches();

 private:
  engine::ui::Widget& page = widget<engine::ui::Widget>("page");
  engine::ui::Text& note = widget<engine::ui::Text>("note");
  TournamentTestingScroll& list();
};
