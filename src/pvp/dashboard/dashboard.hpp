#pragma once

#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The buttons of the card mode's home that lead to cards, store, leagues and friends. Each opens a screen over it,
/// which comes back to it with `open`.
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
  /// So many friends have a bag for him.
  void UpdateReferralOnDashboard(bool isAvailable, int referralBonusCount);

  // One point of energy for a video.
  void ShowEarnEnergyScreen();
  void ShowRVforEnergy();
  void CloseEnergyPopup();

  /// Of a text that was kept or sent.
  static bool getStringToBool(std::string_view status) { return status == "true" || status == "True"; }

 private:
  void wake() override;
  void enable() override;
  void showPromotion();
  /// Who has just saved his first eleven is led to a match before all else.
  void leadToMatch(bool isLed);

  /// It shines while a promotion has not been seen.
  engine::ui::Button& leaguesButton = widget<engine::ui::Button>("leaguesButton");
  engine::Object& dashBoardScreen = anchor("buttons");
  engine::ui::Button& playButton = widget<engine::ui::Button>("playButton");
  engine::ui::Button& Btn_Refer = widget<engine::ui::Button>("referButton");
  engine::ui::Button& Btn_Claim = widget<engine::ui::Button>("claimButton");
  engine::ui::Widget& energyRVPopup = widget<engine::ui::Widget>("earnEnergy");
};
