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

  Widget& parent = widget<Widget>("levelMap");
  engine::ui::Pager& levelPages = widget<engine::ui::Pager>("levelPages");
  Button& leftButton = widget<Button>("leftButton");
  Button& rightButton = widget<Button>("rightButton");
  Image& userImage = widget<Image>("userImage");
  Text& userName = widget<Text>("userName");
  Text& trohpiesCount = widget<Text>("trophiesCount");
  Image& energyImage = widget<Image>("energyImage");
  Text& eneryLeftText = widget<Text>("energyLeft");
  Text& energyTimer = widget<Text>("energyTimer");
  std::vector<LevelObjectiveHandler*> levels_;
};
