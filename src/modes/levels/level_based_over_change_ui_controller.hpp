#pragma once

#include "engine/time.hpp"
#include "modes/levels/level_standing.hpp"

/// The panel between two overs of a level: how the objectives stand. The match is paused until the player presses play.
class LevelBasedOverChangeUIController : public LevelStanding {
 public:
  void SetDataForOverChange() { showMatch(); }
  void PlayButton();

 private:
  void wake() override;
  engine::Routine showBeforeNextOver();

  Widget& parent = widget<Widget>("overChangePanel");
  engine::time::Hold pause;
};
