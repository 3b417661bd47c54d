#pragma once

#include "modes/levels/level_standing.hpp"

/// What a level asks for, and the button that begins it. Stands on the map, and after a won level over its summary.
class ObjectiveScreenHandler : public LevelStanding {
 public:
  void EnableScreen();
  void DisableScreen();
  /// Of the level that is loaded.
  void ShowSelectedLevelObjective();

 private:
  void wake() override;

  engine::ui::Widget& parent = widget<engine::ui::Widget>("objectivePanel");
  engine::ui::Text& matchStatusText = widget<engine::ui::Text>("title");
  engine::ui::Button& play = widget<engine::ui::Button>("play");
  engine::ui::Image& energyImage = widget<engine::ui::Image>("energy");
};
