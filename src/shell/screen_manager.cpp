#include "shell/screen_manager.hpp"

#include "core/core_services.hpp"
#include "engine/graphics/texture.hpp"
#include "engine/scene.hpp"
#include "teams/all_model_definations.hpp"

namespace {

engine::Routine collectAfter(int seconds) {
  co_await engine::seconds(static_cast<float>(seconds));
  engine::dropUnusedTextures();
}

}  // namespace

void GarbageCollection::collectGC(int seconds) {
  if (CoreServices::instance) CoreServices::instance->object.run(collectAfter(seconds));
}

void ScreenManager::LoadGameScene(std::string_view levelname, std::string_view /*lastLoadedScene*/, bool /*fromMP*/) {
  // The next match dresses everybody anew, with what the user has changed meanwhile.
  if (AllModelDefinations::amd) AllModelDefinations::amd->CleanupConfigList();
  engine::loadScene(levelname).open();
}
