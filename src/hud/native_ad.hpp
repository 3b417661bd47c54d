#pragma once

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// A sponsor's sign on the screen during a match. It is hidden in pauses, replays and cutscenes, and changes from time
/// to time.
class GameSceneNativeAdUIHandler : public engine::Single<GameSceneNativeAdUIHandler> {
 public:
  // These do nothing where the scene has no place for the sign.
  /// Switches the sign on. Called at the first run-up of a match.
  static void EnableAdObject();
  static void HideNativeAd();
  /// Shows the sign again. Does nothing during a cutscene, whose end calls this again.
  static void FetchAndEnableNativeAd();

 private:
  void wake() override;

  engine::ui::Widget& adHolder = widget<engine::ui::Widget>("adHolder");
  bool isEnabled = false;
};
