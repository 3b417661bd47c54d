#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// Builds the auction's scene out of its pack, behind a cover.
class LoadAuctionAssetBundle : public engine::Component {
 private:
  void start() override;
  engine::Routine load();
  void fail();
  void showProgress(float progress);

  engine::ui::Widget& loadingGo = widget<engine::ui::Widget>("loadingAuction");
  engine::ui::Panel& imgProgressBar = widget<engine::ui::Panel>("progressBar");
  engine::ui::Text& progress1 = widget<engine::ui::Text>("progressText");
};
