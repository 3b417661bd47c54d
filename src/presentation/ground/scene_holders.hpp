#pragma once

#include "engine/graphics/material.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"

/// Remembers the first light that carries this component and its direction, for the rest of the run.
class LightDirectionForShadow : public engine::Single<LightDirectionForShadow> {
 public:
  static engine::Ref<engine::Object> myTransform;
  static engine::vec3 forward;

 private:
  void wake() override;
};

/// Keeps materials loaded that are first seen in the middle of a delivery, so that nothing is loaded then.
class PreLoadMethodsAndTextures : public engine::Single<PreLoadMethodsAndTextures> {
 public:
  /// True until the first match of this run is opened.
  static inline engine::PerGame<bool> isFirstTimeLoading = true;

  std::vector<engine::MaterialPtr> materials;

  /// Without effect: everything is loaded with the scene.
  void PreloadingMethods() {}

  void configure(const engine::Attributes& attributes) override;

 private:
  void start() override;
};
