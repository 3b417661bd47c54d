#include "teams/all_model_definations.hpp"

#include "core/my_debug.hpp"
#include "match/team.hpp"
#include "teams/all_team_data.hpp"
#include "teams/model_customization_handler_extension.hpp"

using namespace ModelCustomizationHandlerExtension;

ENGINE_COMPONENT(AllModelDefinations)

engine::Ref<AllModelDefinations> AllModelDefinations::amd;

namespace {

/// The second cut of shirt, with short or long sleeves, is for slim men and the third for heavy ones.
engine::MeshPtr bodyPart(const std::string& part, const std::string& shirt) {
  const bool isSlim = shirt == "M_02" || shirt == "M_06", isHeavy = shirt == "M_03" || shirt == "M_07";
  return engine::findMesh("body/" + part + (isSlim ? "_slim" : isHeavy ? "_heavy" : ""));
}

/// What a cricketer wears whose look names nothing.
ModelDefination customizedMD() {
  ModelDefination md;
  md.tshirtMesh = engine::findMesh("shirts/M_01_L0");
  md.armsMesh = bodyPart("arms", "M_01");
  md.trousersMesh = bodyPart("trousers", "M_01");
  md.faceMesh = engine::findMesh("faces/StockFace/face");
  md.hairMesh = engine::findMesh("faces/StockFace/hair");
  md.legPadsMesh = engine::findMesh("props/legPads");
  md.glovesMesh = engine::findMesh("props/gloves");
  md.wklegPadsMesh = engine::findMesh("props/keeperLegPads");
  md.wkGlovesMesh = engine::findMesh("props/keeperGloves");
  md.skinMat = engine::findMaterial("cricketer_skin");
  md.faceMat = engine::findMaterial("cricketer_face");
  md.hairMat = engine::findMaterial("cricketer_hair");
  md.sunglassesMat = engine::findMaterial("cricketer_sunglasses");
  return md;
}

}  // namespace

std::shared_ptr<JerseyDefinition> JerseyDefinition::neutral() {
  return std::make_shared<JerseyDefinition>(
      JerseyDefinition{engine::findMaterial("cricketer_kit"), engine::findMaterial("cricketer_props")});
}

void AllModelDefinations::wake() {
  if (amd) return destroy();
  amd = this;
  object.keepAcrossScenes();
}

std::shared_ptr<ModelDefination> AllModelDefinations::neutral() {
  if (!deRefrencedDefination) deRefrencedDefination = std::make_shared<ModelDefination>(customizedMD());
  return deRefrencedDefination;
}

std::shared_ptr<ModelDefination> AllModelDefinations::getModelDefination(std::string_view keyName, LookMap& lookConfig,
                                                                         ModelLOD lod, std::string_view modeName) {
  std::string key(keyName);
  if (!modeName.empty()) key.append("_").append(modeName);
  auto& md = cachedModelDefinations[key];
  MyDebug::LogColor("GETTING MODEL DEFINITION OF " + key + "cached ??", md != nullptr, "gray");
  if (md) return md;

  md = std::make_shared<ModelDefination>(*neutral());
  auto& arms = lookConfig[ModelKeyNames::arms];
  auto& face = lookConfig[ModelKeyNames::Face];  // brings its hair
  md->skinMat = SetMaterialFromConfig(md->skinMat, ModelKeyNames::Body, arms, lod, false);
  md->faceMesh = SetMeshFromConfig(md->faceMesh, ModelKeyNames::Face, face, lod);
  md->faceMat = SetMaterialFromConfig(md->faceMat, ModelKeyNames::Face, face, lod, false);
  md->hairMesh = SetMeshFromConfig(md->hairMesh, ModelKeyNames::Hair, face, lod);
  md->hairMat = SetMaterialFromConfig(md->hairMat, ModelKeyNames::Hair, face, lod, false);
  const auto& shirt = lookConfig[ModelKeyNames::Tshirt];
  md->tshirtMesh = SetMeshFromConfig(md->tshirtMesh, ModelKeyNames::Tshirt, shirt, ModelLOD::_L0);
  md->armsMesh = bodyPart("arms", shirt.meshName);
  md->trousersMesh = bodyPart("trousers", shirt.meshName);
  return md;
}

std::shared_ptr<JerseyDefinition> AllModelDefinations::GetJerseyDefinition(std::string_view teamName,
                                                                           std::string_view teamType,
                                                                           LookMap& jerseyConfig, ModelLOD lod) {
  auto& jd = cachedTeamConfig[std::string(teamName).append(teamType)];
  MyDebug::LogColor("GETTING team DEFINITION OF " + std::string(teamName) + "cached ??", jd != nullptr, "gray");
  if (jd) return jd;

  jd = JerseyDefinition::neutral();
  jd->jerseyMat =
      SetMaterialFromConfig(jd->jerseyMat, ModelKeyNames::Jersey, jerseyConfig[ModelKeyNames::Jersey], lod, false);
  jd->propsMat =
      SetMaterialFromConfig(jd->propsMat, ModelKeyNames::Props, jerseyConfig[ModelKeyNames::Props], lod, false);
  return jd;
}

void AllModelDefinations::DeletePlayerConfig(std::string_view keyName) {
  const auto found = cachedModelDefinations.find(keyName);
  if (found != cachedModelDefinations.end()) cachedModelDefinations.erase(found);
}

void AllModelDefinations::CleanupConfigList() {
  if (!AllTeamData::atd) return;
  for (const auto& [id, team] : AllTeamData::atd->allTeamsDict) {
    cachedTeamConfig.erase(team->teamId + team->teamType);
    for (const auto& player : team->rosterPlayerInfos) DeletePlayerConfig(player->keyName);
  }
}
