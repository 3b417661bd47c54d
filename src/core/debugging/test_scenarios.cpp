#include "core/debugging/test_scenarios.hpp"

#include "core/debugging/file_logger.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/player/user_preferences.hpp"

void TestScenarios::matchOpens() {
  setTesting(testing || IsTestMode);
  if (writingLogFile) HelpersQV::Logging::FileLogger::instance->Init();
}

void TestScenarios::matchCloses() { MyDebug::FLogError("End of Instance"); }

void TestScenarios::setTesting(bool on) {
  testing = on;
  if (!on) disableBattingAI = forceEdge = writingLogFile = false;
}

bool TestScenarios::IsBattingAIDisabled() {
  BattingAIStatus = !UserPreferences::p->IsSoundActive();
  return disableBattingAI && BattingAIStatus;
}
bool TestScenarios::ForcingEdges() const { return forceEdge && UserPreferences::p->IsEnglishActive(); }
bool TestScenarios::IsNewSystem() const { return UserPreferences::p->IsReplayActive(); }
