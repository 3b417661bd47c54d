#pragma once

#include "engine/graphics/material.hpp"
#include "engine/single.hpp"

namespace engine {
class MeshRenderer;
}

/// The painted shadow of a figure, for machines that cannot work out the sun's, and for lamps: a man's outline by day,
/// a faint star of four under floodlights, and in both a soft spot under him.
class ShadowMaker : public engine::Single<ShadowMaker> {
 public:
  /// Painted shadows are in use for this figure.
  bool enabledBlobShadow = false;
  bool KeepNightShadow = true;
  bool KeepDayShadow = true;
  /// While set on `instance`, the striker's spot stays between his feet.
  bool followBatsman = false;

  /// What the spot follows, and whose shadow it is: hidden figures have none.
  engine::Ref<engine::Object> targetTransform;
  engine::Ref<engine::Object> figure;

  /// Whether the sun casts the shadows of this match: by the chosen quality, or before one is chosen by that of the
  /// window.
  static bool areReal();
  /// After the time of day or the settings have changed.
  void UpdateShadowVisibility();
  /// Where painted shadows are in use.
  void EnableBlobshadow();
  void DisableShadow();

 private:
  void wake() override;
  void lateUpdate() override;
  engine::vec3 spotPlace() const;

  engine::MeshRenderer& shadowMesh = rendererOf("shadowMesh");
  engine::MaterialPtr blobMaterial = engine::findMaterial("figure_shadow");
  engine::MaterialPtr blobMaterialN = engine::findMaterial("figure_shadow_lamps");
  // Place and size of the outline: at noon, in the afternoon, and of the star.
  engine::Object& dayTransform = anchor("dayTransform");
  engine::Object& AfternoonTransform = anchor("AfternoonTransform");
  engine::Object& nightTransform = anchor("nightTransform");
  engine::Object* TimeTransform = &dayTransform;
  engine::Object& blobShadow = anchor("blobShadow");

  engine::MeshRenderer& rendererOf(std::string_view name) const;
};
