#include "presentation/ground/light_probe_runtime.hpp"

#include <algorithm>

#include "core/debugging/my_debug.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "match/match.hpp"

using engine::LightProbe;
using engine::LightProbes;

// Starts after a saved match has told at what time it is played.
ENGINE_COMPONENT(LightProbeRuntime, order(110))

void LightProbeRuntime::configure(const engine::Attributes& attributes) {
  const std::string file(attributes("probes"));
  if (file.empty()) return;
  m_LightProbeScriptableObject =
      engine::json::read<LightProbeScriptableObject>(engine::files::resource(file).value_or(""));
  if (!m_LightProbeScriptableObject) engine::logError("The light probes '" + file + "' cannot be read");
}

void LightProbeRuntime::start() {
  if (!m_LightProbeScriptableObject) return;
  LightProbes* probes = LightProbes::active;
  if (probes) probes->baked.clear();
  if (!Match::StadiumLightsOn()) return;
  MyDebug::_log("loading probes");
  if (!probes) return MyDebug::_log("no probes");
  for (const auto& stored : m_LightProbeScriptableObject->BakedProbes) probes->baked.push_back(stored.probe());
}

LightProbeRuntime::SphericalHarmonicsL2container::SphericalHarmonicsL2container(const LightProbe& probe) {
  for (int channel = 0; channel < 3; ++channel)
    for (const engine::vec3& coefficient : probe.coefficients) rgbs.push_back(coefficient[channel]);
}

LightProbe LightProbeRuntime::SphericalHarmonicsL2container::probe() const {
  LightProbe made;
  for (std::size_t i = 0; i < std::min<std::size_t>(rgbs.size(), 27); ++i)
    made.coefficients[i % 9][static_cast<int>(i / 9)] = rgbs[i];
  return made;
}
