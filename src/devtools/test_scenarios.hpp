#pragma once

/// Switches that bend a match for a test. All are off.
class TestScenarios {
 public:
  static TestScenarios* instance;

  bool writingLogFile = false;
  bool KeeperOutOfRange = false;

  bool IsBattingAIDisabled() const { return false; }
  bool ForcingEdges() const { return false; }
  bool SnickOnly() const { return false; }
};
inline TestScenarios* TestScenarios::instance = new TestScenarios;
