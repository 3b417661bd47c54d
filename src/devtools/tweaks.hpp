#pragma once

#include "engine/graphics/material.hpp"
#include "engine/single.hpp"
#include "engine/time.hpp"
#include "engine/ui/controls.hpp"

/// Switches the main light of a match on and off.
class TweakLight : public engine::Single<TweakLight> {
 public:
  void toggle();

 private:
  void wake() override;

  engine::Ref<engine::Object> volume;
  /// The strength of the sky's own sun while that is switched off. Otherwise it would replace the main light.
  float skySun = 0;
};

/// Changes the glow around the floodlights of a match. The match is paused meanwhile.
class TweakBloom : public engine::Single<TweakBloom> {
 public:
  bool tweakeron = false;
  float nfd = 0, mad = 0, maxalpha = 1;

  void toggle();

 private:
  void wake() override;
  void update() override;

  const engine::MaterialPtr m = engine::findMaterial("lamp_glow");
  engine::time::Hold still;
  Widget& rows = widget<Widget>("rows");
  struct Row {
    engine::ui::Slider& slider;
    Text& value;
  };
  Row row(const char* slider, const char* value) { return {widget<engine::ui::Slider>(slider), widget<Text>(value)}; }
  Row alphaRow = row("maxAlpha", "maxAlphaValue"), nearRow = row("nearFade", "nearFadeValue"),
      farRow = row("maxAlphaDistance", "maxAlphaDistanceValue");
};
