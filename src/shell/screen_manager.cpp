#include "shell/screen_manager.hpp"

#include "engine/scene.hpp"
#include "teams/all_model_definations.hpp"

void ScreenManager::LoadGameScene(std::string_view levelname, std::string_view /*lastLoadedScene*/, bool /*fromMP*/) {
  // The next match dresses everybody anew, with what the user has changed meanwhile.
  if (AllModelDefinations::amd) AllModelDefinations::amd->CleanupConfigList();
  engine::loadScene(levelname).open();
}
