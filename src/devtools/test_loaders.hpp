#pragma once

#include "engine/component.hpp"
#include "engine/ui/ui.hpp"

class TournamentTestingScroll;

/// The page with test data and small tests, and the button that opens it.
class TestLoaders : public engine::Component {
 public:
  void open() { page.show(); }
  void close() { page.hide(); }
  void startMatch();
  void askForUsers();
  // Show the first tournament after its group stage has begun.
  void showTable();
  void showMatches();
  void writeShots();
  void openCar();
  void openShotFrame();
  void openYard();
  // Open or close a tool that stays on top of all scenes that follow.
  void switchPerformance();
  void switchLight();
  void switchBloom();
  void switchScenes();

 private:
  Widget& page = widget<Widget>("page");
  Text& note = widget<Text>("note");
  TournamentTestingScroll& list();
};
