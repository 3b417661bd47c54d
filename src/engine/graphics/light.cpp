#include "engine/graphics/light.hpp"

#include <algorithm>
#include <vector>

namespace engine {

ENGINE_COMPONENT(Light)

namespace {

std::vector<Light*>& shining() {
  static std::vector<Light*> lights;
  return lights;
}

/// Light by time of day. Angles say where the sun stands: its height, and its bearing from +z towards +x.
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
    // name     height bearing  sun                      bright ambient lamps haze                      distance exposure sky
    {"DAY",       62, 185, {1.00f, 0.97f, 0.92f, 1}, 3.2f, 1.30f, 0,     {0.66f, 0.76f, 0.88f, 1}, 1500, 1.18f, "Skyboxes/Morning"},
    {"AFTERNOON", 38, 245, {1.00f, 0.93f, 0.82f, 1}, 3.6f, 1.90f, 0,     {0.74f, 0.78f, 0.82f, 1}, 1300, 1.05f, "Skyboxes/SunnySkybox"},
    {"EVENING",   10, 254, {1.00f, 0.85f, 0.66f, 1}, 5.0f, 0.85f, 0.22f, {0.80f, 0.72f, 0.66f, 1}, 1500, 0.92f, "Skyboxes/Evening"},
    {"DUSK",      -2, 270, {0.60f, 0.60f, 0.90f, 1}, 0.0f, 0.55f, 0.85f, {0.26f, 0.28f, 0.42f, 1},  900, 0.95f, "Skyboxes/Dusk"},
    {"NIGHT",    -35, 270, {0.50f, 0.60f, 0.90f, 1}, 0.0f, 0.34f, 1.0f,  {0.05f, 0.06f, 0.10f, 1}, 1400, 1.28f, "Skyboxes/StarryNightSkybox"},
};
// clang-format on

vec3 towards(float height, float bearing) {
  const float up = glm::radians(height), turn = glm::radians(bearing);
  return {std::cos(up) * std::sin(turn), std::sin(up), std::cos(up) * std::cos(turn)};
}

}  // namespace

void Light::enable() { shining().push_back(this); }
void Light::disable() { std::erase(shining(), this); }

const std::vector<Light*>& Light::allActive() { return shining(); }

Environment& environment() {
  static Environment one;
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
  return true;
}

vec3 sunDirection() {
  const Light* brightest = nullptr;
  for (const Light* light : shining())
    if (light->kind == Light::Kind::sun && (!brightest || light->intensity > brightest->intensity)) brightest = light;
  return brightest ? -brightest->object.forward() : environment().sunDirection;
}

}  // namespace engine
