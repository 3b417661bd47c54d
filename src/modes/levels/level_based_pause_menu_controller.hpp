#pragma once

#include "engine/single.hpp"
#include "modes/levels/level_standing.hpp"

/// The part of the pause screen that shows how a level's objectives stand.
class LevelBasedPauseMenuController : public engine::Single<LevelBasedPauseMenuController, LevelStanding> {
 public:
  Widget& panel = widget<Widget>("levelPausePanel");

  void SetDataForPauseMenu() { showMatch(); }
  void resume();
  void leave();

 private:
  void wake() override;
  void appFocus(bool focus) override;
};
