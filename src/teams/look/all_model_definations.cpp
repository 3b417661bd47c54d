#include "teams/look/all_model_definations.hpp"

#include "core/debugging/my_debug.hpp"
#include "engine/scene.hpp"
#include "teams/all_team_data.hpp"
#include "teams/look/faces_bundle_handler.hpp"
#include "teams/look/own_features.hpp"
#include "teams/team.hpp"

ENGINE_COMPONENT(AllModelDefinations)

namespace {

/// The key under which a kit is kept. It contains the name of the kit, because a side can have two.
template <class LookMap>
std::string keyOf(std::string_view team, std::string_view type, LookMap& kit) {
  return std::string(team).append(type).append(kit[ModelKeyNames::Jersey].mainTexName);
}

}  // namespace

ModelDefination AllModelDefinations::customizedMD() {
  ModelDefination md;
  md.tshirtMesh = engine::findMesh("shirts/M_01_L0");
  md.armsMesh = engine::findMesh("body/arms");
  md.trousersMesh = engine::findMesh("body/trousers");
  md.faceMesh = FacesBundleHandler::GetFaceMesh(FacesBundleHandler::StockFace);
  md.hairMesh = FacesBundleHandler::GetHairMesh(FacesBundleHandler::StockFace);
  md.legPadsMesh = engine::findMesh("props/legPads");
  md.glovesMesh = engine::findMesh("props/gloves");
  md.wklegPadsMesh = engine::findMesh("props/keeperLegPads");
  md.wkGlovesMesh = engine::findMesh("props/keeperGloves");
  md.skinMat = engine::findMaterial("cricketer_skin");
  md.faceMat = engine::findMaterial("cricketer_face");
  md.shadedFaceMat = engine::findMaterial("cricketer_shaded_face");
  md.hairMat = engine::findMaterial("cricketer_hair");
  md.sunglassesMat = engine::findMaterial("cricketer_sunglasses");
  return md;
}

JerseyDefinition AllModelDefinations::customizedJD() {
  return {engine::findMaterial("cricketer_kit"), engine::findMaterial("cricketer_leather"),
          engine::findMaterial("cricketer_helmet"), engine::findMaterial("cricketer_pads")};
}

std::shared_ptr<ModelDefination> AllModelDefinations::deRefrencedDefination() {
  if (!neutral_) neutral_ = std::make_shared<ModelDefination>(customizedMD());
  return neutral_;
}

std::shared_ptr<ModelDefination> AllModelDefinations::getModelDefination(std::string_view keyName, LookMap& lookConfig,
                                                                         ModelLOD lod, std::string_view modeName) {
  std::string key(keyName);
  if (!modeName.empty()) key.append("_").append(modeName);
  auto& md = cachedModelDefinations[key];
  MyDebug::LogColor("GETTING MODEL DEFINITION OF " + key + "cached ??", md != nullptr, "gray");
  if (md) return md;

  md = std::make_shared<ModelDefination>(*deRefrencedDefination());
  ModelConfigExtensionMethods::createModelLookDefinitionFromConfig(*md, lookConfig, lod);
  if (!engine::headless())
    for (auto* part : {&md->faceMesh, &md->hairMesh}) *part = withOwnFeatures(*part, keyName);
  return md;
}

std::shared_ptr<JerseyDefinition> AllModelDefinations::GetJerseyDefinition(std::string_view teamName,
                                                                           std::string_view teamType,
                                                                           LookMap& jerseyConfig, ModelLOD lod) {
  auto& jd = cachedTeamConfig[keyOf(teamName, teamType, jerseyConfig)];
  MyDebug::LogColor("GETTING team DEFINITION OF " + std::string(teamName) + "cached ??", jd != nullptr, "gray");
  if (jd) return jd;

  jd = std::make_shared<JerseyDefinition>(customizedJD());
  JerseyConfigExtensionMethods::createModelJerseyDefinitionFromConfig(*jd, jerseyConfig, lod);
  return jd;
}

void AllModelDefinations::DeletePlayerConfig(std::string_view keyName) {
  const auto found = cachedModelDefinations.find(keyName);
  if (found != cachedModelDefinations.end()) cachedModelDefinations.erase(found);
}

void AllModelDefinations::CleanupConfigList() {
  if (!AllTeamData::atd) return;
  for (const auto& [id, team] : AllTeamData::atd->allTeamsDict) {
    cachedTeamConfig.erase(keyOf(team->teamId, team->teamType, team->jerseyConfig));
    for (const auto& player : team->rosterPlayerInfos) DeletePlayerConfig(player->keyName);
  }
}
