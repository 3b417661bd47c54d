#pragma once

#include <vector>

#include "auction/game_view.hpp"
#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/time.hpp"
#include "engine/ui/controls.hpp"

/// All screens of an auction: the way in, what may lie over the bidding, and what the rules tell and ask. Each lies
/// over the one that it was opened from, and the way back leads there.
class AuctionScreens : public engine::Single<AuctionScreens>, public VazAuction::Screens {
 public:
  // The way in, each from the one before.
  void ShowPlayersInRetainPanel();
  void SetRetainForOtherPlayers();
  void retainAtRandom();
  void StartingNew();

  // Over the bidding.
  void PauseFunction();
  void UnPausedFunction();
  void showAuchub();
  void showPoolOnOffer();
  void ShowTeam();
  void showAuctionSummary();
  void ShowWallet();
  void OnClickAuctionRulesFromPause();

  /// To the screen below, or from the first one to the menu.
  void goBack();
  void SaveAndQuit();
  void RestartAuction();

  void ShowPool(VazAuction::Over over) override;
  void ShowTeamPanel() override;
  void ShowFromalAlert(std::string_view message) override;
  void ShowGenericAlert(std::string_view message, std::function<void()> confirmed) override;
  void ShowSpecialAlert(std::string_view message, std::function<void()> confirmed) override;
  /// On real time: it may come while the auction stands still.
  void ShowAlert(std::string_view message) override;

 private:
  using Widget = engine::ui::Widget;

  void start() override;
  void open(Widget& screen);
  /// Nothing lies over the bidding any more.
  void closeAll();

  std::vector<Widget*> opened;
  engine::time::Hold formalNote;
  engine::RoutineHandle notice;

  Widget& bidding = widget<Widget>("bidding");
  Widget& teamSelect = widget<Widget>("teamSelect");
  Widget& playerRetention = widget<Widget>("playerRetention");
  Widget& playerRetention2019 = widget<Widget>("playerRetention2019");
  Widget& auctionPauseScreen = widget<Widget>("auctionPauseScreen");
  Widget& auctionRulePannel = widget<Widget>("auctionRulePannel");
  Widget& walletScreen = widget<Widget>("walletScreen");
  Widget& auctionHub = widget<Widget>("auctionHub");
  Widget& auctionViewPool = widget<Widget>("auctionViewPool");
  Widget& AuctionSummary = widget<Widget>("AuctionSummary");
  Widget& viewSquad = widget<Widget>("viewSquad");
  Widget& AlertBox = widget<Widget>("AlertBox");
  engine::ui::Text& AlertMsg = widget<engine::ui::Text>("AlertMsg");
};

/// The auction stands still while this screen is shown.
class HoldsAuction : public engine::Component {
 private:
  void enable() override { hold = engine::time::Hold("auction"); }
  void disable() override { hold.release(); }

  engine::time::Hold hold;
};
