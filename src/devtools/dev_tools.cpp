#include "devtools/dev_tools.hpp"

#include "core/scenes.hpp"
#include "core/test_scenarios.hpp"
#include "core/testing_manager.hpp"
#include "engine/scene.hpp"
#include "engine/ui/controls.hpp"

using engine::ui::Toggle;

ENGINE_COMPONENT(DevTools, action(&DevTools::openClips), action(&DevTools::openLineUp), action(&DevTools::openGallery),
                 action(&DevTools::openGame), action(&DevTools::leave))

void DevTools::start() {
  TestScenarios& match = *TestScenarios::instance;
  bind("disableBattingAI", match.disableBattingAI);
  bind("forceEdge", match.forceEdge);
  bind("KeeperOutOfRange", match.KeeperOutOfRange);
  bind("writingLogFile", match.writingLogFile);

  auto& logging = widget<Toggle>("logging");
  logging.setOn(TestingManager::isLoggingEnable(), engine::ui::Tell::nobody);
  logging.changed.join(*this, TestingManager::setLoggingEnable);
  auto& realtime = widget<Toggle>("mp1v1");
  realtime.setOn(TestingManager::instance->ModuleLogging[ModLog::mp1v1], engine::ui::Tell::nobody);
  realtime.changed.join(*this, [](bool) { TestingManager::ChangeModuleLogs(ModLog::mp1v1); });
}

void DevTools::bind(const char* toggle, bool& to) {
  auto& shown = widget<Toggle>(toggle);
  shown.setOn(to, engine::ui::Tell::nobody);
  shown.changed.join(*this, [&to](bool on) { to = on; });
}

void DevTools::openClips() { engine::loadScene("clips").open(); }
void DevTools::openLineUp() { engine::loadScene("line_up").open(); }
void DevTools::openGallery() { engine::loadScene("gallery").open(); }
void DevTools::openGame() { engine::loadScene(scenes::splash).open(); }
void DevTools::leave() { engine::quit(); }
