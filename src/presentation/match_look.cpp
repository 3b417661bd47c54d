#include "presentation/match_look.hpp"

#include <algorithm>
#include <array>

#include "core/stadium_asset_bundles_handling.hpp"
#include "engine/graphics/light.hpp"
#include "engine/graphics/renderer.hpp"
#include "engine/scene.hpp"
#include "match/match.hpp"
#include "presentation/stadium_dressing.hpp"
#include "presentation/stadium_model_handling.hpp"
#include "presentation/stadium_plan.hpp"

using engine::vec4;

namespace {

struct Hour {
  std::string_view name;
  vec4 grass, pitch;  // tints
  float lamps;        // how brightly those of the towers shine; 0: there are none
  const char* banner;
  bool roofLights, haze;
};
// clang-format off
constexpr std::array kHours{
    //   name         grass                       pitch                       lamps        banner                    roof   haze
    Hour{"DAY",       {1.00f, 1.00f, 1.00f, 1},   {1.00f, 1.00f, 1.00f, 1},   0,           "Textures/daynewbanner",   false, false},
    Hour{"AFTERNOON", {1.02f, 1.00f, 0.96f, 1},   {1.00f, 0.99f, 0.96f, 1},   0,           "Textures/nightnewbanner", false, false},
    Hour{"EVENING",   {0.96f, 1.02f, 1.00f, 1},   {1.00f, 0.96f, 0.90f, 1},   0.1764706f,  "Textures/nightnewbanner", false, false},
    Hour{"DUSK",      {0.94f, 1.00f, 1.00f, 1},   {0.96f, 0.97f, 1.00f, 1},   0.50980395f, "Textures/nightnewbanner", true,  true},
    Hour{"NIGHT",     {0.97f, 0.97f, 1.03f, 1},   {0.98f, 0.98f, 0.98f, 1},   1,           "Textures/nightnewbanner", true,  false},
};
// clang-format on

const char* pitchTexture(const PitchType& pitch) {
  return pitch.name == "DUSTY" ? "Pitch/dusty-pitch" : pitch.name == "GREEN" ? "Pitch/green-pitch" : "Pitch/dry-pitch";
}

void lightTowers(engine::Object& stadium, const std::string& lights, float brightness) {
  if (lights.empty()) return;
  engine::Object& made = engine::build(lights, stadium);
  if (const auto* lamps = made.getBelow<FloodLights>())
    if (engine::Material* material = lamps->material()) material->set("_TintColor", vec4(1, 1, 1, brightness));
}

}  // namespace

/// A stadium that is neither here nor known is replaced by one that comes with the game, in the match's record too.
engine::Object& MatchLook::makeStadium(engine::Object& parent) {
  StadiumInfo& chosen = Match::mmd->SelectedStadiumInMatch;
  const auto choose = [&](std::string_view id) {
    chosen = *StadiumInfo::GetStadiumFromKey(id);
    chosen.id = id;
  };
  if (chosen.id.empty()) choose(StadiumInfo::kMaharashtra);
  std::string model = chosen.id;
  if (auto* packs = StadiumAssetBundlesHandling::instance.get())
    model = packs->GetStadiumForGame(chosen.id);
  else if (!StadiumAssetBundlesHandling::isBuiltIn(model))
    model = StadiumInfo::kQuenholt;
  if (model != chosen.id) choose(model);
  return engine::build(model, parent);
}

bool MatchLook::dress(engine::Object& stadium, const MatchTime& time, const PitchType& pitch) {
  const auto* hour = std::ranges::find(kHours, time.name, &Hour::name);
  if (hour == kHours.end()) return false;
  engine::findMaterial("banner")->set("_BaseMap", engine::findTexture(hour->banner));
  engine::Material& roof = *engine::findMaterial("roof_lights");
  roof.setSwitch("_EMISSION", hour->roofLights);
  roof.set("_EmissionColor", hour->roofLights ? vec4(1) : vec4(0, 0, 0, 1));

  if (auto* model = stadium.getBelow<StadiumSystem::StadiumModelHandling>()) {
    model->LoadMaterialTextures(static_cast<int>(hour - kHours.begin()));
    if (hour->lamps > 0) lightTowers(stadium, model->stadiumLights, hour->lamps);
    const engine::MaterialPtr grass = model->GetGroundMaterial();
    grass->set("_TintColor", hour->grass);
    grass->set("_Stripes", vec4(stadium_plan::ground(model->stadiumId).lanes, 0.12f, 0));
  }
  engine::Material& strip = *engine::findMaterial("pitch");
  strip.set("_BaseMap", engine::findTexture(pitchTexture(pitch)));
  strip.set("_BaseColor", hour->pitch);

  engine::setTimeOfDay(hour->name);
  engine::setGlobalSwitch("_FOGON", hour->haze);
  engine::mergeStatic(stadium);
  return true;
}
