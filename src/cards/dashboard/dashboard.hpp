#pragma once

#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The buttons of the card mode's home that lead to cards, store, leagues and friends. Each opens a screen over the
/// home, which returns to it with `open`.
class LoadPvPDashBoardScreen : public engine::Single<LoadPvPDashBoardScreen> {
 public:
  static inline engine::Ref<LoadPvPDashBoardScreen>& inst = instance;

  /// Shows the card mode's home, which is made at first use.
  static void open();
  void backToMainMenuBtnClick();

  void GoToCardCollectionScreen();
  void GoToStoreScreen();
  void GoToTeamScreen();
  void ShowLeagues();
  void GoToLeaderBoardScreen();
  void playNextMatch();

  void ShowReferralBonusScreen();
  /// Shows how many friends have a bag for the player.
  void UpdateReferralOnDashboard(bool isAvailable, int referralBonusCount);

  // The popup that offers one point of energy for watching a video.
  void ShowEarnEnergyScreen();
  void ShowRVforEnergy();
  void CloseEnergyPopup();

  /// Reads a truth value from a text that was stored or came from the server.
  static bool getStringToBool(std::string_view status) { return status == "true" || status == "True"; }

 private:
  void wake() override;
  void enable() override;
  void showPromotion();
  /// While `isLed` is true, only the way to a match is open. That is how a player begins who has just saved his first
  /// eleven.
  void leadToMatch(bool isLed);

  /// Shines while the player has not seen his promotion yet.
  Button& leaguesButton = widget<Button>("leaguesButton");
  engine::Object& dashBoardScreen = anchor("buttons");
  Button& playButton = widget<Button>("playButton");
  Button& Btn_Refer = widget<Button>("referButton");
  Button& Btn_Claim = widget<Button>("claimButton");
  Widget& energyRVPopup = widget<Widget>("earnEnergy");
};
