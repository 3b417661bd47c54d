#pragma once

#include <string>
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

  engine::ui::Button& button = dynamic_cast<engine::ui::Button&>(object);
  engine::ui::Image& ballImage = widget<engine::ui::Image>("ball");
  engine::ui::Image& ring = widget<engine::ui::Image>("ring");
  engine::ui::Text& levelNumberText = widget<engine::ui::Text>("number");
  engine::ui::Widget& trophyRow = widget<engine::ui::Widget>("trophies");
  std::vector<engine::ui::Image*> trophies = widgets<engine::ui::Image>("trophy");
  engine::ui::Image& chest = widget<engine::ui::Image>("chest");
};
