#pragma once

#include "engine/single.hpp"
#include "engine/time.hpp"
#include "engine/ui/controls.hpp"

/// Sets up the match's scene: ground, light, cutscenes. Afterwards cutscenes and panels call it for what is to be done
/// around them.
class LoadGameScenes : public engine::Single<LoadGameScenes> {
 public:
  // The colours behind the two flags, in a realtime match.
  engine::ui::Colour mpYourTeamBgColor = engine::ui::rgba(47, 107, 255);
  engine::ui::Colour mpOppoTeamBgColor = engine::ui::rgba(236, 59, 74);
  // The badges of players in the card mode.
  engine::ui::Sprite commonCard{"card/common"}, goldCard{"card/gold"};

  // The panel in which the batsmen are chosen.
  Text& yourTeamName = widget<Text>("yourTeamName");
  Image& yourTeamFlag = widget<Image>("yourTeamFlag");
  Widget& countryImageBg = widget<Widget>("countryImageBg");
  Button& battinsSelectionNextBtn = widget<Button>("battinsSelectionNextBtn");

  // The ground. A scene without a place for it, as tests have it, stays without.
  engine::Ref<engine::Object> parentStd;
  engine::Ref<engine::Object> selectedStadium, stadiumLights;
  /// The discs of the fielding circle.
  engine::Ref<engine::Object> innerBoundaryGO;
  /// Where a light stood before a cutscene moved it.
  engine::vec3 localLightPos{0};
  engine::quat localLightRot = engine::kNoTurn;

  // Objects of other screens. Null if the scene does not have them.
  engine::Ref<engine::Object> confidenceMeter, pauseScreenCLBtn;

  /// Set when a realtime match has ended early: 1 if the opponent has left, -1 if the user has.
  int winOrLost = 0;

  /// Chooses real or painted shadows anew. Called after the settings have changed.
  void UpdateShadowsAtRunTime();
  /// Moves a light for a cutscene. `rot` is in degrees.
  void SetLighDirection(engine::vec3 pos, engine::vec3 rot, engine::Object& light);
  /// Without effect: no cutscene leaves a light moved.
  void ResetLightDirection() {}
  /// Without effect: all that the set-up needs is saved with the match.
  void Serialize() {}

  void loadBattingSquadSelection();
  /// Closes the panel once there are a striker and a non-striker.
  void battingSquadGone();
  void loadbattingTeamSheet();
  void loadbowlingTeamSheet();

  // A screen's last button ends its cutscene.
  void targetScreenGone();
  void BattingSheetGone();
  void BowlingSheetGone();

  /// Opens the pause screen; in a tutorial it asks whether to leave that.
  void loadpauseScreen();
  void BackToMenu();
  // Realtime matches.
  void ShowQuitConfirmationPopup();
  void ShowYouWinOppLeftPopup();
  /// Tears the match down before its scene is left.
  static void ResetGameData();
  /// Counts a match. After some of them a stadium is offered for a video.
  void setStadiumPlayerPrefTemporary();

 private:
  void start() override;

  void makeGround();
  void leaveTutorial();
  void soon(void (LoadGameScenes::*leave)());
  void ForfeitMatch();
  void CallLeaveGame();

  engine::time::Hold tutorialQuestion;
};
