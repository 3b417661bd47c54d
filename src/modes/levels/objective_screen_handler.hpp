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

  Widget& parent = widget<Widget>("objectivePanel");
  Text& matchStatusText = widget<Text>("title");
  Button& play = widget<Button>("play");
  Image& energyImage = widget<Image>("energy");
};
