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

  Widget& loadingGo = widget<Widget>("loadingAuction");
  engine::ui::Panel& imgProgressBar = widget<engine::ui::Panel>("progressBar");
  Text& progress1 = widget<Text>("progressText");
};
