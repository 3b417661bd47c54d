#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// A sponsor's plate over the match. It stays out of pauses, replays and cutscenes, and changes with time.
class GameSceneNativeAdUIHandler : public engine::Component {
 public:
  // Nothing where the scene has no such place.
  /// From the first run-up on there is one.
  static void EnableAdObject();
  static void HideNativeAd();
  static void FetchAndEnableNativeAd();

 private:
  void wake() override;
  void showNext();

  static engine::Ref<GameSceneNativeAdUIHandler> instance;

  engine::ui::Widget& adHolder = widget<engine::ui::Widget>("adHolder");
  std::vector<engine::ui::Widget*> plates = widgets<engine::ui::Widget>("plate");
  std::size_t shown = 0;
  bool isEnabled = false;
  /// Whole seconds since the start; -1 before the first.
  int lastRefreshedAt = -1;
};
