#pragma once

#include "engine/graphics/material.hpp"
#include "engine/single.hpp"

/// Paints the shadow of a figure, for machines that cannot work out the sun's, and for lamps. By day it is a man's
/// outline, under floodlights a faint star of four, and in both cases there is a soft spot under him.
class ShadowMaker : public engine::Single<ShadowMaker> {
 public:
  /// True while this figure has a painted shadow.
  bool enabledBlobShadow = false;
  bool KeepNightShadow = true;
  bool KeepDayShadow = true;
  /// While it is true on `instance`, the striker's spot stays between his feet.
  bool followBatsman = false;

  /// The object that the spot follows, and the figure whose shadow it is. Hidden figures have no shadow.
  engine::Ref<engine::Object> targetTransform;
  engine::Ref<engine::Object> figure;

  /// True if the sun casts the shadows of this match. The player's graphics quality decides; until he chooses
  /// one, the window's own.
  static bool areReal();
  /// Chooses the shadow's kind anew. Called after the time of day or the settings have changed.
  void UpdateShadowVisibility();
  /// Shows the painted shadow, but only while `enabledBlobShadow` is true.
  void EnableBlobshadow();
  void DisableShadow();

 private:
  void wake() override;
  void lateUpdate() override;
  engine::vec3 spotPlace() const;

  engine::MeshRenderer& shadowMesh = rendererOf("shadowMesh");
  engine::MaterialPtr blobMaterial = engine::findMaterial("figure_shadow");
  engine::MaterialPtr blobMaterialN = engine::findMaterial("figure_shadow_lamps");
  // The place and size of the outline at noon and in the afternoon, and of the star.
  engine::Object& dayTransform = anchor("dayTransform");
  engine::Object& AfternoonTransform = anchor("AfternoonTransform");
  engine::Object& nightTransform = anchor("nightTransform");
  engine::Object* TimeTransform = &dayTransform;
  engine::Object& blobShadow = anchor("blobShadow");

  engine::MeshRenderer& rendererOf(std::string_view name) const;
};
