#pragma once

#include "engine/graphics/material.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"

/// Remembers where the first light that carries it shines, for the rest of the run.
class LightDirectionForShadow : public engine::Single<LightDirectionForShadow> {
 public:
  static engine::Ref<engine::Object> myTransform;
  static engine::vec3 forward;

 private:
  void wake() override;
};

/// Keeps what is first seen in the middle of a delivery, so that nothing is loaded then.
class PreLoadMethodsAndTextures : public engine::Single<PreLoadMethodsAndTextures> {
 public:
  /// No match has been opened in this run yet.
  static inline engine::PerGame<bool> isFirstTimeLoading = true;

  std::vector<engine::MaterialPtr> materials;

  /// All is loaded with the scene: nothing is left to do.
  void PreloadingMethods() {}

  void configure(const engine::Attributes& attributes) override;

 private:
  void start() override;
};
