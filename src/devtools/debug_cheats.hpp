#pragma once

#include "core/forward.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// Changes a developer's match: adds runs, wickets and overs without a ball, and makes it rain.
///
/// Changes to the score wait until the current ball is over and scored. The usual rules then decide whether the innings
/// or the match has ended. Only the scene "devtools" opens this screen, but it stays when that scene ends.
class DebugCheats : public engine::Single<DebugCheats> {
 public:
  /// Sets the weather scenario (0 to 4) for all later matches with a chance of rain. 5 returns to the usual rules.
  void DisturbWeather(int weatherScenario);
  void AddRuns(int i) { runs += i; }
  void AddWickets(int i) { wickets += i; }
  /// Adds five dot balls.
  void AddOver() { ++overs; }
  /// Fills the energy that matches of the journey cost.
  void MaxEnergy();
  /// Does nothing: a session loses its connection by itself.
  void ForceDisconnect() {}
  /// Switches the log of realtime matches on or off.
  void ModuleLogMP();
  /// Switches the developers' logs on or off.
  void LogHandling(bool enableLogs);
  /// Throws an error that nobody catches, to test how such errors are reported.
  void ReportCrash();

  // The buttons of its screen.
  void open() { panel.setShown(!panel.isShown()); }
  void nextWeather();

 private:
  void wake() override;
  void start() override;
  void update() override;
  void apply(Innings& innings);

  // Changes that wait for the next pause between two balls.
  int runs = 0, wickets = 0, overs = 0;
  bool wasInPlay = false;  // in the frame before

  Widget& panel = widget<Widget>("panel");
  Text& waiting = widget<Text>("waiting");
  Button& weather = widget<Button>("weather");
};
