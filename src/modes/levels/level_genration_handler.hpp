#pragma once

#include <vector>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/lists.hpp"

class LevelObjectiveHandler;
class ObjectiveScreenHandler;

/// The map of the level career: pages of five levels.
class LevelGenrationHandler : public engine::Single<LevelGenrationHandler> {
 public:
  /// Opens the map from the menu, and builds it the first time.
  static void open();
  /// True while the map is on the screen.
  static bool isShown();

  void EnableLevelScreen();
  void DisableLevelScreen();
  /// Draws the levels again after the player's progress has changed.
  void RefreshLevels();
  void UpdateEnergyUI();
  /// All levels on the map, the first one first.
  const std::vector<LevelObjectiveHandler*>& levels() const { return levels_; }
  ObjectiveScreenHandler& objectiveScreen() const;
  void NextPage() { levelPages.next(); }
  void PreviousPage() { levelPages.previous(); }

 private:
  void wake() override;
  void GenerateLevels();
  void showPlayer();
  void showPage();

  engine::ui::Widget& parent = widget<engine::ui::Widget>("levelMap");
  engine::ui::Pager& levelPages = widget<engine::ui::Pager>("levelPages");
  engine::ui::Button& leftButton = widget<engine::ui::Button>("leftButton");
  engine::ui::Button& rightButton = widget<engine::ui::Button>("rightButton");
  engine::ui::Image& userImage = widget<engine::ui::Image>("userImage");
  engine::ui::Text& userName = widget<engine::ui::Text>("userName");
  engine::ui::Text& trohpiesCount = widget<engine::ui::Text>("trophiesCount");
  engine::ui::Image& energyImage = widget<engine::ui::Image>("energyImage");
  engine::ui::Text& eneryLeftText = widget<engine::ui::Text>("energyLeft");
  engine::ui::Text& energyTimer = widget<engine::ui::Text>("energyTimer");
  std::vector<LevelObjectiveHandler*> levels_;
};
