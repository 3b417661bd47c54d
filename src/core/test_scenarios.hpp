#pragma once

#include "engine/component.hpp"
#include "engine/global.hpp"

/// Switches that bend a match for a test. A player's match has all of them off; who tests sets them before its scene
/// opens, or while it is played.
class TestScenarios {
 public:
  static inline engine::Global<TestScenarios> instance;

  bool IsTestMode = true;
  /// While the sound is off, so that its setting switches the computer's strokes in the middle of a match.
  bool disableBattingAI = false;
  /// While the commentary is English.
  bool forceEdge = false;
  bool writingLogFile = false;
  bool KeeperOutOfRange = false;
  bool snickOnly = false;
  bool BattingAIStatus = false;
  engine::Ref<engine::Component> forceShot;

  /// The switches above have been changed by hand.
  void edited() { setTesting(IsTestMode); }
  /// The scene of a match opens or closes.
  void matchOpens();
  void matchCloses();

  bool IsBattingAIDisabled();
  bool ForcingEdges() const;
  bool SnickOnly() { return snickOnly = ForcingEdges(); }
  void SetForceShot(engine::Component& shot) { forceShot = &shot; }
  bool IsNewSystem() const;

  bool Testing() const { return testing; }
  /// Without it no stroke, no edge and no log is asked for.
  void setTesting(bool on);

 private:
  bool testing = false;
};
