#pragma once

#include "engine/component.hpp"
#include "engine/ui/ui.hpp"

class TournamentTestingScroll;

/// The page of the test data and the small tests, and the button that leads to it.
class TestLoaders : public engine::Component {
 public:
  void open() { page.show(); }
  void close() { page.hide(); }
  void startMatch();
  void askForUsers();
  // Of the first tournament, after its group stage has begun.
  void showTable();
  void showMatches();
  void writeShots();
  void openCar();
  void openShotFrame();
  void openYard();
  // Each puts its overlay over all that follows, or takes it away.
  void switchPerformance();
  void switchLight();
  void switchBloom();
  void switchScenes();

 private:
  engine::ui::Widget& page = widget<engine::ui::Widget>("page");
  engine::ui::Text& note = widget<engine::ui::Text>("note");
  TournamentTestingScroll& list();
};
