#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "hud/standstill.hpp"
#include "hud/table4x2_in_pause.hpp"
#include "match/played_mode.hpp"

/// Stops a match at any moment. Shows how it stands, and leads to its scorecards, to the settings, to what the computer
/// can take over, and out of it.
class PauseMenu : public engine::Single<PauseMenu> {
 public:
  static inline engine::Ref<PauseMenu>& pm = instance;

  /// True while the match is left for the menu: the cameras stay where they are until the scene is gone.
  bool gameIsExitingToMenu = false;
  /// True if the pause screen opens next from another screen, and then shows no advertisement.
  bool dontShowAdBackFromSomeScreen = false;

  static bool IsPausePanelActive() { return pm && pm->pausePanel.isShown(); }
  static bool IsLbQuickPausePanelActive() { return pm && pm->modesPanel && pm->modesPanel->isShown(); }

  /// Pauses the match and opens the pause screen. Does nothing during a replay or while the field is enlarged.
  void pauseBtn();
  void resumeBtn();
  void hide();
  void restartBtn() { resumeBtn(); }

  void settingsBtn();
  void autoPlayBtn();
  /// Asks whether to declare the innings, which takes effect when the ball is dead.
  void declareBtn();
  void showBattingScreCardBtn();
  void showBowlingScoreCardBtn();
  /// Shows the pause screen again, after a scorecard that lay over it.
  void returnFromSubScreen();

  // The advertisement in the corner of the pause screen.
  void FetchNativeAd();
  void HideNativeAd() { adHolder.hide(); }

  /// Leaves the match. Asks first if that loses it.
  void saveAndQuitBtn();
  void mainMenuBtn(bool calledFromUI);
  void onClickPlayAgain();

  /// The pause button over the match. Realtime matches have none.
  static void EnablePauseBtn() { setPauseBtn(true); }
  static void DisablePauseBtn() { setPauseBtn(false); }
  static bool isPauseBtnEnabled() { return pm && pm->pauseBtnEnabled; }

  void HidePausePanelOnResult_PvP() { pausePanel.hide(); }
  void CheckZelmoLeagueStatus();

 private:
  static void setPauseBtn(bool enabled) {
    if (pm) pm->pauseBtnEnabled = enabled;
  }

  void wake() override;
  void start() override;
  void update() override;
  void appPaused(bool paused) override;
  void appFocus(bool focus) override;

  void pauseForAbsence();
  void showButtons(const PlayedMode::Pause& rules);
  void updateMiniScorecards();
  void visitAd(const PlayedMode::Pause& rules);
  void makeRoomForCard();
  void tell(std::string_view action) const;

  Widget& pausePanel = widget<Widget>("pausePanel");
  Widget& adHolder = widget<Widget>("adHolder");
  /// The panel that the mode in play shows instead of `pausePanel`, if it has one.
  engine::Ref<Widget> modesPanel;
  engine::ui::Text& status = widget<engine::ui::Text>("status");
  std::vector<Table4x2InPause*> miniScoreCards;
  Widget& simulationBtnGrp = widget<Widget>("simulationBtnGrp");
  Widget& autoPlayButtonGO = widget<Widget>("autoPlayButton");
  Widget& declareButtonGO = widget<Widget>("declareButton");
  Widget& playAgainButtonGO = widget<Widget>("playAgainButton");
  engine::ui::Button& exitButton = widget<engine::ui::Button>("exitButton");
  engine::ui::Text& exitNote = widget<engine::ui::Text>("exitNote");

  std::optional<Standstill> standstill;
  bool isPausedInternally = false;
  /// True if the player has turned away and the match has not stopped for it yet.
  bool isAway = false;
  bool isAdshown = false;
  bool pauseBtnEnabled = true;
};
