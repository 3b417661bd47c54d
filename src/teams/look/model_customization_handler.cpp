#include "teams/look/model_customization_handler.hpp"

#include <algorithm>

#include "core/debugging/my_debug.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "teams/look/model_customization_handler_extension.hpp"

using namespace Kova::Core::Common;

ENGINE_COMPONENT(ModelCustomizationHandler)

namespace {

constexpr std::pair<const char*, std::string PlayerLook::*> kStoredParts[] = {
    {"hair", &PlayerLook::hair},         {"beard", &PlayerLook::beard},
    {"eyebrows", &PlayerLook::eyebrows}, {"eyes", &PlayerLook::eyes},
    {"face", &PlayerLook::face},         {"body", &PlayerLook::body},
    {"tshirt", &PlayerLook::tshirt},     {"lower", &PlayerLook::lower},
    {"cap", &PlayerLook::cap},           {"sunglasses", &PlayerLook::sunglasses},
    {"helmet", &PlayerLook::helmet},     {"legpads", &PlayerLook::legpads}};

}  // namespace

void ModelCustomizationHandler::LoadData() {
  MyDebug::LogColor("StartDownloading MESH DATA ", "gray");
  loadAllMeshes();
}

void ModelCustomizationHandler::loadAllMeshes() {
  const auto listed = engine::json::read<std::map<std::string, std::map<std::string, std::string>>>(
      engine::files::resource("data/AllMeshesAndTextures.json").value_or(""));
  characterCustomData = listed ? std::make_shared<PlayerMeshesAndTextures>() : nullptr;
  isAllMesheshLoaded = true;
  if (!listed) return engine::logError("The list of the cricketers' meshes is missing or damaged");
  for (const auto& [part, meshes] : *listed)
    for (const auto& [name, mesh] : meshes) characterCustomData->meshesDictionary[part][name] = engine::findMesh(mesh);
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

bool ModelCustomizationHandler::SavePlayerData(const std::string& keyname) {
  const auto remembered = _modelConfigs.find(keyname);
  if (filepath.empty() || remembered == _modelConfigs.end()) return false;
  auto& playerLooks = mcd.playerLooksconfigs;
  const auto stored = std::ranges::find(playerLooks.rbegin(), playerLooks.rend(), keyname, &PlayerLook::keyname);
  PlayerLook& look = stored != playerLooks.rend() ? *stored : playerLooks.emplace_back(PlayerLook{.keyname = keyname});
  const auto& [parts, country] = remembered->second;
  look.country = country;
  for (const auto& [part, member] : kStoredParts)
    if (const auto found = parts.find(part); found != parts.end()) look.*member = found->second;
  return engine::files::write(filepath, engine::json::write(mcd));
}

void ModelCustomizationHandler::FetchAndUpdateCustomPlayers() {
  const auto text = filepath.empty() ? std::nullopt : engine::files::read(filepath);
  if (!text) return;
  if (const auto stored = engine::json::read<ModelConfigData>(*text))
    mcd = *stored;
  else
    engine::logError("Getting exception in json ----" + filepath);
}
