#pragma once

#include <string>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// "BTSL": the batting side chooses its opening pair, and after a wicket the next batsman.
class BatSelectionCutscene : public engine::Single<BatSelectionCutscene, CutScene> {
 public:
  engine::ui::Widget& animatorBattingSquard = widget<engine::ui::Widget>("battingSquad");
  engine::Ref<engine::Object> cam;
  /// What the panel asks for.
  std::string& instruction = widget<engine::ui::Text>("instruction").text;
  engine::ui::Text& availableWickets = widget<engine::ui::Text>("availableWickets");
  int afterFewFrames = 0;

  void UpdateCutScene() override;
  void StartCutScene() override;
  void EndCutScene() override;
  void ExecuteFunctionalPart() override;
  void MpStartCutScene() override;
  void MpUpdateCutScene() override;
  void MpEndCutScene() override;

  void showBatsmanOutAd();
  /// Both places are filled.
  void setPanelGoing();
  /// The time of a realtime choice is up.
  void skipScene();

 private:
  void wake() override;
  void start() override;

  /// A realtime choice has begun; on the device that only waits no panel shows it.
  bool started = false;
};
