#pragma once

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

class Innings;

/// Bends a developer's match: runs, wickets and overs without a ball, and rain.
///
/// What changes the score waits until the ball in play is dead and scored; the usual rules then say whether innings or
/// match are over. Its screen outlives the scene "devtools", the only one that opens it.
class DebugCheats : public engine::Single<DebugCheats> {
 public:
  /// Every later match with a chance of rain gets this scenario, 0 to 4; 5 gives the weather back to the usual rules.
  void DisturbWeather(int weatherScenario);
  void AddRuns(int i) { runs += i; }
  void AddWickets(int i) { wickets += i; }
  /// Five dot balls.
  void AddOver() { ++overs; }
  /// For the matches of the journey.
  void MaxEnergy();
  /// Without effect: a session loses its line by itself.
  void ForceDisconnect() {}
  /// The log of realtime matches goes on or off.
  void ModuleLogMP();
  /// The developers' logs.
  void LogHandling(bool enableLogs);
  /// Leaves an error to whoever hears of those that nobody handles.
  void ReportCrash();

  // The buttons of its screen.
  void open() { panel.setShown(!panel.isShown()); }
  void nextWeather();

 private:
  void wake() override;
  void start() override;
  void update() override;
  void apply(Innings& innings);
  void showWeather();

  // They wait for the next pause between two balls.
  int runs = 0, wickets = 0, overs = 0;
  bool wasInPlay = false;  // a frame ago

  engine::ui::Widget& panel = widget<engine::ui::Widget>("panel");
  engine::ui::Text& waiting = widget<engine::ui::Text>("waiting");
  engine::ui::Button& weather = widget<engine::ui::Button>("weather");
};
