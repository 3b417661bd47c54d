#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/light_probes.hpp"
#include "engine/json.hpp"

/// Gives the scene's light probes the light that lit grass and stands throw on the players, under floodlights.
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

/// Light that was baked into pictures, as it is stored beside the probes. Textures and lights go by their names.
struct Lightmapscriptableobject {
  struct RendererInfo {
    std::string relationstring;  // path to the object
    int lightmapIndex = 0;
    std::vector<float> lightmapOffsetScale{1, 1, 0, 0};  // the object's place in the lightmap: size, then corner

    FIELDS(relationstring, lightmapIndex, lightmapOffsetScale)
  };
  struct LightInfo {
    std::string light;
    int lightmapBaketype = 0, mixedLightingMode = 0;

    FIELDS(light, lightmapBaketype, mixedLightingMode)
  };

  std::vector<RendererInfo> m_RendererInfo;
  std::vector<std::string> m_Lightmaps, m_LightmapsDir, m_ShadowMasks;
  std::vector<LightInfo> m_LightInfo;

  FIELDS(m_RendererInfo, m_Lightmaps, m_LightmapsDir, m_ShadowMasks, m_LightInfo)
};
