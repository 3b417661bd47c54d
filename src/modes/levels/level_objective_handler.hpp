#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// A level on the map. Its object is named by its number.
class LevelObjectiveHandler : public engine::Component {
 public:
  int number() const;
  /// Draws it as far as the player has come. True for the next level and those that are cleared.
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
