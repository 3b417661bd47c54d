#pragma once

#include "engine/time.hpp"
#include "modes/levels/level_standing.hpp"

/// After each over of a level that goes on: how its objectives stand. The match waits until the player plays on.
class LevelBasedOverChangeUIController : public LevelStanding {
 public:
  void SetDataForOverChange();
  void PlayButton();

 private:
  void wake() override;
  engine::Routine showBeforeNextOver();

  engine::ui::Widget& parent = widget<engine::ui::Widget>("overChangePanel");
  engine::time::Hold pause;
};
