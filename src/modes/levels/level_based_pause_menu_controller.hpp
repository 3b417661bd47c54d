#pragma once

#include "engine/single.hpp"
#include "modes/levels/level_standing.hpp"

/// How the objectives stand, on the pause screen of a level.
class LevelBasedPauseMenuController : public engine::Single<LevelBasedPauseMenuController, LevelStanding> {
 public:
  engine::ui::Widget& panel = widget<engine::ui::Widget>("levelPausePanel");

  void SetDataForPauseMenu() { showMatch(); }
  void resume();
  void leave();

 private:
  void wake() override;
  void appFocus(bool focus) override;
};
