#pragma once

#include <optional>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/light_probes.hpp"
#include "engine/json.hpp"

/// Under floodlights the lit grass and stands light the players too: gives the scene's probes that light.
class LightProbeRuntime : public engine::Component {
 public:
  /// One probe as it is stored.
  struct SphericalHarmonicsL2container {
    SphericalHarmonicsL2container() = default;
    explicit SphericalHarmonicsL2container(const engine::LightProbe& probe);
    engine::LightProbe probe() const;

    /// Nine coefficients of red, then of green, then of blue.
    std::vector<float> rgbs;

    FIELDS(rgbs)
  };
  struct LightProbeScriptableObject {
    std::vector<SphericalHarmonicsL2container> BakedProbes;

    FIELDS(BakedProbes)
  };

  std::optional<LightProbeScriptableObject> m_LightProbeScriptableObject;

  void configure(const engine::Attributes& attributes) override;

 private:
  void start() override;
};
