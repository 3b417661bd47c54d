#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// Opens the auction's scene from its downloaded pack, with a loading screen in front.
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
