#pragma once

#include "core/user_profile.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The auction's button in the main menu. It sells the auction for tickets, fetches its scene, and leads into it or,
/// once there was an auction, into its league.
class AuctionButtonHandler : public engine::Single<AuctionButtonHandler> {
 public:
  void OnClickAuction();

  // For who fetches the scene.
  void showProgress(float progress);
  void ResetUIOnDownload(bool downloaded);

 private:
  void configure(const engine::Attributes& attributes) override;
  void start() override;

  void Instance_OnSetUserProfile(bool onLogout);
  void unlock();
  void enter();

  engine::ui::Widget& unlockUI = widget<engine::ui::Widget>("unlockPrice");
  engine::ui::Text& Txt_Price = widget<engine::ui::Text>("auctionPrice");
  engine::ui::Widget& downloadIcon = widget<engine::ui::Widget>("download");
  engine::ui::Widget& progressbarGO = widget<engine::ui::Widget>("progress");
  engine::ui::Panel& progressBar = widget<engine::ui::Panel>("progressBar");
  engine::ui::Text& progressText = widget<engine::ui::Text>("progressText");

  /// The scene is on its way.
  bool buttonClicked = false;
};
