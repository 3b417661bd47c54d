#pragma once

#include "modes/levels/level_standing.hpp"

/// The panel with a level's objectives and the button that starts it. It opens on the map, and over the summary of a
/// won level.
class ObjectiveScreenHandler : public LevelStanding {
 public:
  void EnableScreen();
  void DisableScreen();
  /// Fills in the level that `LevelBasedManager` has loaded.
  void ShowSelectedLevelObjective();

 private:
  void wake() override;

  engine::ui::Widget& parent = widget<engine::ui::Widget>("objectivePanel");
  engine::ui::Text& matchStatusText = widget<engine::ui::Text>("title");
  engine::ui::Button& play = widget<engine::ui::Button>("play");
  engine::ui::Image& energyImage = widget<engine::ui::Image>("energy");
};
