#pragma once

#include <string>

#include "engine/ui/widget.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// "BTSL": the batting side chooses its opening pair, and after a wicket the next batsman.
class BatSelectionCutscene : public CutSceneOf<BatSelectionCutscene, CutSceneCode::BTSL> {
 public:
  engine::ui::Widget& animatorBattingSquard = widget<engine::ui::Widget>("battingSquad");
  engine::Ref<engine::Object> cam;
  /// The line that tells the user what to choose.
  std::string& instruction = widget<engine::ui::Text>("instruction").text;
  engine::ui::Text& availableWickets = widget<engine::ui::Text>("availableWickets");
  int afterFewFrames = 0;

  void UpdateCutScene() override;
  void StartCutScene() override;
  void EndCutScene() override;
  void ExecuteFunctionalPart() override;
  void MpStartCutScene() override { awaitPeer(); }
  void MpUpdateCutScene() override;
  void MpEndCutScene() override;

  void showBatsmanOutAd();
  /// Called when both places are filled. Ends the choice.
  void setPanelGoing();
  /// Called when the time of a realtime choice is up. Sends the next batsmen in.
  void skipScene();

 private:
  void wake() override;
  void start() override;

  /// True once a realtime choice has begun. On the device that only waits no panel shows it.
  bool started = false;
};
