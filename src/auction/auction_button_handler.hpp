#pragma once

#include "engine/ui/widget.hpp"

/// The auction's button in the main menu, with the progress of its download.
class AuctionButtonHandler {
 public:
  /// None while there is no main menu.
  static inline AuctionButtonHandler* instance = nullptr;

  engine::Ref<engine::ui::Widget> progressbarGO;
  engine::Ref<engine::ui::Image> progressBar;
  engine::Ref<engine::ui::Text> progressText;
  engine::Ref<engine::ui::Image> downloadIcon;

  void ResetUIOnDownload(bool /*downloaded*/) {}
  void GotoMainScene() {}
};
