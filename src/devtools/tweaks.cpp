#include "devtools/tweaks.hpp"

#include <fmt/format.h>

#include <utility>

#include "engine/graphics/light.hpp"

ENGINE_COMPONENT(TweakLight, ACTIONS(toggle))
ENGINE_COMPONENT(TweakBloom, ACTIONS(toggle))

namespace {

constexpr const char* kNear = "_NearFadeDistance";
constexpr const char* kFar = "_MaxAlphaDistance";
constexpr const char* kColour = "_Color";

engine::vec4 colourOf(const engine::Material& material) {
  const engine::vec4* const set = material.findValue(kColour);
  return set ? *set : engine::vec4(1);
}

}  // namespace

void TweakLight::wake() { object.keepAcrossScenes(); }

void TweakLight::toggle() {
  if (!volume) {
    volume = engine::findObject("mainLight");
    skySun = 0;
  }
  if (!volume) return;
  volume->setShown(!volume->isShown());
  std::swap(skySun, engine::environment().sunIntensity);
}

void TweakBloom::wake() { object.keepAcrossScenes(); }

void TweakBloom::toggle() {
  tweakeron = !tweakeron;
  rows.setShown(tweakeron);
  still = tweakeron ? engine::time::Hold("glow") : engine::time::Hold();
  nfd = m->number(kNear);
  mad = m->number(kFar);
  maxalpha = colourOf(*m).a;
  nearRow.slider.setValue(nfd, engine::ui::Tell::nobody);
  farRow.slider.setValue(mad, engine::ui::Tell::nobody);
  alphaRow.slider.setValue(maxalpha, engine::ui::Tell::nobody);
}

void TweakBloom::update() {
  if (!tweakeron) return;
  nfd = nearRow.slider.value();
  mad = farRow.slider.value();
  maxalpha = alphaRow.slider.value();
  for (const Row* row : {&alphaRow, &nearRow, &farRow}) row->value.text = fmt::format("{:.2f}", row->slider.value());
  engine::vec4 colour = colourOf(*m);
  if (nfd == m->number(kNear) && mad == m->number(kFar) && maxalpha == colour.a) return;
  colour.a = maxalpha;
  m->set(kNear, nfd);
  m->set(kFar, mad);
  m->set(kColour, colour);
}
