#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/renderer.hpp"

namespace StadiumSystem {

/// The stands around the grass, and their textures by day and under lights.
class StadiumModelHandling : public engine::Component {
 public:
  /// The id of the match's stadium.
  std::string stadiumId;
  std::vector<engine::MaterialPtr> materials;
  // Only for a downloaded stadium: a texture for each material, and the template of its lights in its pack.
  std::vector<std::string> dayTexturesRef, nightTextureRef;
  std::string StadiumLightsRef;
  engine::MaterialPtr grassDay = engine::findMaterial("grass");
  /// The template of the floodlights; empty where the match has none.
  std::string stadiumLights;

  engine::MaterialPtr GetGroundMaterial() const { return grassDay; }
  /// Gives the materials their textures by day or under lights. `timeIndex` is as in `MatchTime`; only whether the
  /// lights are on counts.
  virtual void LoadMaterialTextures(int timeIndex);

  void configure(const engine::Attributes& attributes) override;

 private:
  void wake() override;
  engine::MeshRenderer& show(const std::string& mesh, const engine::MaterialPtr& material);
};

}  // namespace StadiumSystem
