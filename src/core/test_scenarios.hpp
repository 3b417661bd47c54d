#pragma once

#include "engine/global.hpp"

/// Switches that bend a match for a test. All are off.
class TestScenarios {
 public:
  static inline engine::Global<TestScenarios> instance;

  bool writingLogFile = false;
  bool KeeperOutOfRange = false;

  bool IsBattingAIDisabled() const { return false; }
  bool ForcingEdges() const { return false; }
  bool SnickOnly() const { return false; }
};
