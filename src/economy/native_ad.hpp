#pragma once

#include "engine/global.hpp"

/// The native advertisement beside the match.
class GameSceneNativeAdUIHandler {
 public:
  static inline engine::Global<GameSceneNativeAdUIHandler> instance;

  void EnableAdObject() {}
  void HideNativeAd() {}
  void FetchAndEnableNativeAd() {}
};
