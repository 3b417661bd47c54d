#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// One level on the map. Its object's name is the level's number.
class LevelObjectiveHandler : public engine::Component {
 public:
  int number() const;
  /// Draws the level as locked, next or won. Returns true if the player can open it.
  bool UpdateLevel();
  void ShowLevelObjective();

 private:
  void UpdateCurrentLevel(int stars);
  void SetupChest(bool isUnlocked);

  Button& button = dynamic_cast<Button&>(object);
  Image& ballImage = widget<Image>("ball");
  Image& ring = widget<Image>("ring");
  Text& levelNumberText = widget<Text>("number");
  Widget& trophyRow = widget<Widget>("trophies");
  std::vector<Image*> trophies = widgets<Image>("trophy");
  Image& chest = widget<Image>("chest");
};
