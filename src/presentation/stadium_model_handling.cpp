#include "presentation/stadium_model_handling.hpp"

#include <algorithm>
#include <iterator>
#include <sstream>

#include "core/stadium_asset_bundles_handling.hpp"
#include "engine/graphics/renderer.hpp"
#include "match/match.hpp"
#include "presentation/stadium_plan.hpp"

using StadiumSystem::StadiumModelHandling;

ENGINE_COMPONENT(StadiumModelHandling, order(-20))

namespace {

/// The meshes of the stands are cut like a cake, so that only those in the picture are drawn.
constexpr int kWedges = 8;

std::vector<std::string> words(std::string_view text) {
  std::istringstream in{std::string(text)};
  return {std::istream_iterator<std::string>(in), {}};
}

}  // namespace

void StadiumModelHandling::configure(const engine::Attributes& attributes) {
  dayTexturesRef = words(attributes("dayTextures"));
  nightTextureRef = words(attributes("nightTextures"));
  StadiumLightsRef = attributes("lights");
}

void StadiumModelHandling::wake() {
  if (Match::mmd) stadiumId = Match::mmd->SelectedStadiumInMatch.id;
  if (!StadiumAssetBundlesHandling::isBuiltIn(stadiumId)) return;
  materials = {engine::ownCopy(*engine::findMaterial("stands")), engine::ownCopy(*engine::findMaterial("grill"))};
  for (int wedge = 0; wedge < kWedges; ++wedge) {
    const std::string end = std::to_string(wedge);
    show(stadiumId + "/walls" + end, materials[0]);
    show(stadiumId + "/grill" + end, materials[1]);
    show("ground/town" + end, materials[0]).castsShadow = false;
  }
  show("ground/towers", materials[0]);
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
    for (const stadium_plan::Look& look : {ground.walls, ground.grill})
      textures.emplace_back(lit ? look.night : look.day);
    if (lit) stadiumLights = ground.lights;
  } else if (lit && StadiumAssetBundlesHandling::instance) {
    stadiumLights = StadiumAssetBundlesHandling::instance->GetFromBundle(stadiumId, StadiumLightsRef);
  }
  for (std::size_t i = 0; i < std::min(materials.size(), textures.size()); ++i)
    if (const auto texture = engine::findTexture(textures[i])) materials[i]->set("_BaseMap", texture);
}
