#pragma once

#include <vector>

#include "engine/ui/controls.hpp"
#include "hud/table4x2.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// "TARG": shows what the user has to chase, and the innings that set it.
class TargetCutScene : public CutSceneOf<TargetCutScene, CutSceneCode::TARG> {
 public:
  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;

  void loadTargetScreen();
  void nextButton();

 private:
  void wake() override;
  void start() override;
  engine::Routine EndAfterSomewait();

  engine::ui::Widget& targetScreen = widget<engine::ui::Widget>("targetScreen");
  engine::ui::Text& target = widget<engine::ui::Text>("target");
  std::vector<engine::ui::Image*> flags = widgets<engine::ui::Image>("flags");
  std::vector<engine::ui::Widget*> mpFlagsBG = widgets<engine::ui::Widget>("mpFlagsBG");
  std::vector<Table4x3TargetSummary*> miniScoreCards;

  engine::Ref<engine::Object> cam;
  bool nextpressed = false;
  float watched = 0;  // seconds on the screen, in a match that is only watched
};
