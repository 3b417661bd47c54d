#include "teams/model_customization_handler.hpp"

#include "core/my_debug.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "teams/model_customization_handler_extension.hpp"

using namespace Kova::Core::Common;

ENGINE_COMPONENT(ModelCustomizationHandler)

engine::Ref<ModelCustomizationHandler> ModelCustomizationHandler::instance;

void ModelCustomizationHandler::wake() {
  if (!instance) instance = this;
}

void ModelCustomizationHandler::LoadData() {
  MyDebug::LogColor("StartDownloading MESH DATA ", "gray");
  isAllMesheshLoaded = false;
  auto holder = std::make_shared<PlayerMeshesAndTextures>();
  for (int cut = 1; cut <= 8; ++cut)  // the last four have long sleeves
    for (const char* detail : {"_L0", "_L1"}) {
      const std::string name = "M_0" + std::to_string(cut) + detail;
      holder->meshesDictionary[ModelKeyNames::Tshirt][name] = engine::findMesh("shirts/" + name);
    }
  characterCustomData = std::move(holder);
  isAllMesheshLoaded = true;
}

void ModelCustomizationHandler::DestroyPlayersDataOnLoad() {
  characterCustomData = nullptr;
  MyDebug::log("model customization  destroy ");
}

void ModelCustomizationHandler::UpdateConfig(const std::string& objectKey, const std::string& keyname,
                                             const std::string& country, const ModelLookConfig& slot) {
  const auto [look, isNew] = _modelConfigs.try_emplace(keyname);
  if (isNew) look->second.country = country;
  look->second.config[objectKey] = ModelCustomizationHandlerExtension::ToStringHash(slot);
}

void ModelCustomizationHandler::FetchAndUpdateCustomPlayers() {
  const auto text = filepath.empty() ? std::nullopt : engine::files::read(filepath);
  if (!text) return;
  if (const auto stored = engine::json::read<ModelConfigData>(*text))
    mcd = *stored;
  else
    engine::logError("Getting exception in json ----" + filepath);
}
