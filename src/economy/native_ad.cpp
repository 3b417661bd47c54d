#include "economy/native_ad.hpp"

#include "economy/economy_values.hpp"
#include "engine/time.hpp"

ENGINE_COMPONENT(GameSceneNativeAdUIHandler)

engine::Ref<GameSceneNativeAdUIHandler> GameSceneNativeAdUIHandler::instance;

void GameSceneNativeAdUIHandler::wake() {
  instance = this;
  adHolder.hide();
}

void GameSceneNativeAdUIHandler::EnableAdObject() {
  if (instance && !std::exchange(instance->isEnabled, true)) instance->adHolder.show();
}

void GameSceneNativeAdUIHandler::HideNativeAd() {
  if (instance) instance->adHolder.hide();
}

void GameSceneNativeAdUIHandler::FetchAndEnableNativeAd() {
  if (!instance || !instance->isEnabled) return;
  instance->adHolder.show();
  const int now = static_cast<int>(engine::time::real());
  if (now - instance->lastRefreshedAt <= EconomyValues::get().greedyRefreshInterval_GPTL) return;
  instance->lastRefreshedAt = now;
  instance->showNext();
}

void GameSceneNativeAdUIHandler::showNext() {
  plates[shown]->hide();
  shown = (shown + 1) % plates.size();
  plates[shown]->show();
}
