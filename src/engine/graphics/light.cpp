#include "engine/graphics/light.hpp"

#include <algorithm>
#include <vector>

#include "engine/per_game.hpp"

namespace engine {

ENGINE_COMPONENT(Light)

namespace {

/// The light at one time of day. The two angles give the sun's place: its height, and its bearing from +z towards +x.
struct TimeOfDay {
  const char* name;
  float height, bearing;
  Color sun;
  float intensity;
  float ambient;
  float floodlights;
  Color haze;
  float hazeDistance;
  float exposure;
  const char* sky;
};
// clang-format off
constexpr TimeOfDay kTimes[] = {
    // name     height bearing    sun                      bright ambient lamps haze                      distance exposure sky
    {"DAY",       36, 137.7f, {1.00f, 0.97f, 0.92f, 1}, 1.7f, 1.4f, 0,     {0.66f, 0.76f, 0.88f, 1}, 2200, 1.12f, "Skyboxes/Morning"},
    {"AFTERNOON", 54, 191,    {1.00f, 0.93f, 0.82f, 1}, 2.5f, 0.8f, 0,     {0.74f, 0.79f, 0.85f, 1}, 2000, 1.12f, "Skyboxes/SunnySkybox"},
    {"EVENING",   13, 240,    {1.00f, 0.80f, 0.56f, 1}, 4.4f, 3.5f, 0,     {0.56f, 0.46f, 0.40f, 1}, 2400, 1.00f, "Skyboxes/Evening"},
    {"DUSK",      -2, 270,    {0.60f, 0.60f, 0.90f, 1}, 0.0f, 1.5f, 0.70f, {0.22f, 0.22f, 0.32f, 1}, 1600, 1.00f, "Skyboxes/Dusk"},
    {"NIGHT",    -35, 270,    {0.50f, 0.60f, 0.90f, 1}, 0.0f, 1.0f, 1.0f,  {0.05f, 0.06f, 0.10f, 1}, 1400, 1.08f, "Skyboxes/StarryNightSkybox"},
};
// clang-format on

vec3 towards(float height, float bearing) {
  const float up = glm::radians(height), turn = glm::radians(bearing);
  return {std::cos(up) * std::sin(turn), std::sin(up), std::cos(up) * std::cos(turn)};
}

}  // namespace

Environment& environment() {
  static PerGame<Environment> one;
  return one;
}

bool setTimeOfDay(std::string_view name) {
  const auto* time = std::ranges::find(kTimes, name, &TimeOfDay::name);
  if (time == std::end(kTimes)) return false;
  Environment& air = environment();
  air.sky = findMaterial(time->sky);
  air.ambient = time->ambient;
  air.haze = time->haze;
  air.hazeDistance = time->hazeDistance;
  air.exposure = time->exposure;
  air.floodlights = time->floodlights;
  air.sunDirection = towards(time->height, time->bearing);
  air.sunColor = time->sun;
  air.sunIntensity = time->intensity;
  air.sunshine = 1;
  air.wet = 0;
  air.groundInShade = false;
  return true;
}

vec3 sunDirection() {
  const auto& lights = Light::allActive();
  const auto sun = std::ranges::find_if(lights, [](const Light* one) { return one->isTheSun(); });
  return sun != lights.end() ? -(*sun)->object.forward() : environment().sunDirection;
}

}  // namespace engine
