#include "shell/screen_manager.hpp"

#include "core/core_services.hpp"
#include "engine/graphics/texture.hpp"
#include "engine/scene.hpp"
#include "teams/all_model_definations.hpp"
#include "teams/model_customization_handler.hpp"

namespace {

engine::Routine collectAfter(int seconds) {
  co_await engine::seconds(static_cast<float>(seconds));
  engine::dropUnusedTextures();
}

}  // namespace

void GarbageCollection::collectGC(int seconds) {
  if (CoreServices::instance) CoreServices::instance->object.run(collectAfter(seconds));
}

void ScreenManager::LoadGameScene(std::string_view levelname, std::string_view lastLoadedScene, bool /*fromMP*/) {
  // The next match dresses everybody anew, with what the user has changed meanwhile.
  if (AllModelDefinations::amd) AllModelDefinations::amd->CleanupConfigList();
  if (ModelCustomizationHandler* looks = ModelCustomizationHandler::instance) {
    constexpr std::string_view kAuction = "VAZ Auction Room";
    if (levelname == kAuction) looks->DestroyPlayersDataOnLoad();
    if (levelname == "MainMenu" && (lastLoadedScene == kAuction || lastLoadedScene == "GameScene"))
      looks->LoadPlayersDataOnLoad();
  }
  engine::loadScene(levelname).open();
}
