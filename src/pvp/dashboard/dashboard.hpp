#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// Where the player of the card mode stands after a match: what was won is spent here, and one press leads to the next
/// opponent. Its buttons open screens over it, which come back to it with `open`.
class LoadPvPDashBoardScreen : public engine::Component {
 public:
  static engine::Ref<LoadPvPDashBoardScreen> inst;

  /// Made at first use.
  static void open();
  void backToMainMenuBtnClick();

  void GoToCardCollectionScreen();
  void GoToStoreScreen();
  void GoToTeamScreen();
  void ShowLeagues();
  void GoToLeaderBoardScreen();
  void GoToReferralBonusScreen();
  /// So many friends have a bag for him.
  void UpdateReferralOnDashboard(int referralBonusCount);
  /// Through the mode's home, as from the menu.
  void playNextMatch();

 private:
  void wake() override;
  void enable() override;
  void showLeague();

  engine::ui::Image& currentLeague = widget<engine::ui::Image>("currentLeague");
  engine::ui::Text& leagueName = widget<engine::ui::Text>("leagueName");
  /// It shines while a promotion has not been seen.
  engine::ui::Button& leaguesButton = widget<engine::ui::Button>("leaguesButton");
  engine::ui::Button& friendsButton = widget<engine::ui::Button>("friendsButton");
  engine::ui::Text& stars = widget<engine::ui::Text>("stars");
};
