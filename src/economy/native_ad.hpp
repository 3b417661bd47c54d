#pragma once

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// A sponsor's plate over the match. It stays out of pauses, replays and cutscenes, and changes with time.
class GameSceneNativeAdUIHandler : public engine::Single<GameSceneNativeAdUIHandler> {
 public:
  // Nothing where the scene has no such place.
  /// From the first run-up on there is one.
  static void EnableAdObject();
  static void HideNativeAd();
  /// After a cutscene's end where one plays.
  static void FetchAndEnableNativeAd();

 private:
  void wake() override;

  engine::ui::Widget& adHolder = widget<engine::ui::Widget>("adHolder");
  bool isEnabled = false;
};
