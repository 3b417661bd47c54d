#include "presentation/ground/stadium_model_handling.hpp"

#include <algorithm>
#include <iterator>
#include <map>
#include <sstream>

#include "engine/graphics/renderer.hpp"
#include "match/match.hpp"
#include "presentation/ground/stadium_asset_bundles_handling.hpp"
#include "presentation/ground/stadium_plan.hpp"

using stadium_plan::Use;
using StadiumSystem::StadiumModelHandling;

ENGINE_COMPONENT(StadiumModelHandling, order(-20))

namespace {

std::vector<std::string> words(std::string_view text) {
  std::istringstream in{std::string(text)};
  return {std::istream_iterator<std::string>(in), {}};
}

}  // namespace

void StadiumModelHandling::configure(const engine::Attributes& attributes) {
  for (const std::string& name : words(attributes("materials"))) materials.push_back(engine::findMaterial(name));
  dayTexturesRef = words(attributes("dayTextures"));
  nightTextureRef = words(attributes("nightTextures"));
  StadiumLightsRef = attributes("lights");
}

void StadiumModelHandling::wake() {
  if (Match::mmd) stadiumId = Match::mmd->SelectedStadiumInMatch.id;
  if (!StadiumAssetBundlesHandling::isBuiltIn(stadiumId)) return;
  std::map<Use, engine::MaterialPtr> of;
  for (const stadium_plan::Look& look : stadium_plan::ground(stadiumId).looks)
    materials.push_back(of[look.use] =
                            engine::ownCopy(*engine::findMaterial(look.use == Use::grill ? "grill" : "stands")));
  of.emplace(Use::town, of[Use::walls]);
  for (int wedge = 0; wedge < stadium_plan::kWedges; ++wedge) {
    const std::string end = std::to_string(wedge);
    show(stadiumId + "/walls" + end, of[Use::walls]);
    show(stadiumId + "/grill" + end, of[Use::grill]).castsShadow = false;
    show("ground/town" + end, of[Use::town]).castsShadow = false;
  }
  show("ground/towers", of[Use::walls]);
  show(stadiumId + "/ribbons", engine::findMaterial("banner"));
  show(stadiumId + "/roof_lights", engine::findMaterial("roof_lights")).castsShadow = false;
}

engine::MeshRenderer& StadiumModelHandling::show(const std::string& mesh, const engine::MaterialPtr& material) {
  auto& renderer = (new engine::Object(mesh, &object))->add<engine::MeshRenderer>(engine::findMesh(mesh), material);
  renderer.isStatic = true;
  return renderer;
}

void StadiumModelHandling::LoadMaterialTextures(int /*timeIndex*/) {
  const bool lit = Match::StadiumLightsOn();
  std::vector<std::string> textures = lit ? nightTextureRef : dayTexturesRef;
  stadiumLights.clear();
  if (StadiumAssetBundlesHandling::isBuiltIn(stadiumId)) {
    const stadium_plan::Ground& ground = stadium_plan::ground(stadiumId);
    textures.clear();
    for (const stadium_plan::Look& look : ground.looks) textures.emplace_back(lit ? look.night : look.day);
    if (lit) stadiumLights = ground.lights;
  } else if (lit && StadiumAssetBundlesHandling::instance) {
    stadiumLights = StadiumAssetBundlesHandling::instance->GetFromBundle(stadiumId, StadiumLightsRef);
  }
  for (std::size_t i = 0; i < std::min(materials.size(), textures.size()); ++i)
    if (const auto texture = engine::findTexture(textures[i])) materials[i]->set("_BaseMap", texture);
}
