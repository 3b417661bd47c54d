#pragma once

#include "engine/component.hpp"
#include "engine/global.hpp"

/// Switches that change the course of a match for a test. All are off in a player's match. A tester sets them before
/// the match's scene opens, or during play.
class TestScenarios {
 public:
  static inline engine::Global<TestScenarios> instance;

  bool IsTestMode = true;
  /// Stops the computer's strokes while the game's sound is off. So a tester can switch them during a match, with the
  /// setting for the sound.
  bool disableBattingAI = false;
  /// Makes every stroke an edge, while the commentary is English.
  bool forceEdge = false;
  bool writingLogFile = false;
  bool KeeperOutOfRange = false;
  bool snickOnly = false;
  bool BattingAIStatus = false;
  engine::Ref<engine::Component> forceShot;

  /// Call this after a change of the switches above.
  void edited() { setTesting(IsTestMode); }
  /// Called when the scene of a match opens or closes.
  void matchOpens();
  void matchCloses();

  bool IsBattingAIDisabled();
  bool ForcingEdges() const;
  bool SnickOnly() { return snickOnly = ForcingEdges(); }
  void SetForceShot(engine::Component& shot) { forceShot = &shot; }
  bool IsNewSystem() const;

  bool Testing() const { return testing; }
  /// Switches testing on or off. Off also clears `disableBattingAI`, `forceEdge` and `writingLogFile`.
  void setTesting(bool on);

 private:
  bool testing = false;
};
