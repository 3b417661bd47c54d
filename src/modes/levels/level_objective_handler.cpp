#include "modes/levels/level_objective_handler.hpp"

#include "core/game_utility.hpp"
#include "engine/at.hpp"
#include "engine/text.hpp"
#include "modes/levels/level_based_manager.hpp"
#include "modes/levels/level_based_quick_mode_config.hpp"
#include "modes/levels/level_genration_handler.hpp"
#include "modes/levels/objective_screen_handler.hpp"

ENGINE_COMPONENT(LevelObjectiveHandler, ACTIONS(ShowLevelObjective))

namespace {

struct Chest {
  std::string_view id;
  const char *closed, *opened;
};
constexpr Chest kChests[]{{"gld_1", "level/chestGold", "level/openBag"},
                          {"slvr_2", "level/chestSilver", "level/openTickets"},
                          {"brnz_3", "level/chestBronze", "level/openCoins"}};

}  // namespace

int LevelObjectiveHandler::number() const { return engine::text::toInt(object.name).value_or(0); }

bool LevelObjectiveHandler::UpdateLevel() {
  const LevelBasedManager& player = *LevelBasedManager::instance;
  const bool isCleared = player.isCleared(number()), isNext = number() == player.maxReachedLevel() + 1;
  levelNumberText.text = object.name;
  levelNumberText.setStyle(isCleared || isNext ? "levelNumber" : "levelNumberLocked");
  button.interactable = isCleared || isNext;
  ballImage.sprite = isCleared || isNext ? "level/ballGolden" : "level/ballPlain";
  ring.sprite = isNext ? "level/ringGreen" : "level/ringWhite";
  ring.setShown(isCleared || isNext);
  trophyRow.setShown(isCleared);
  if (isCleared) UpdateCurrentLevel(player.trophiesAndLevelData->trophiesOf(number()));
  SetupChest(isCleared);
  return isCleared || isNext;
}

/// Shows one to three trophies. A won level always has one, even if an old record says 0.
void LevelObjectiveHandler::UpdateCurrentLevel(int stars) {
  for (int i = 0; i < 3; ++i) engine::at(trophies, i)->sprite = i == 0 || i < stars ? "icon/cup" : "level/cupMissed";
}

void LevelObjectiveHandler::SetupChest(bool isUnlocked) {
  const std::string id = LevelBasedQuickModeConfig::instance->GetChestId("level" + object.name);
  chest.hide();
  for (const Chest& kind : kChests) {
    if (kind.id != id) continue;
    chest.sprite = isUnlocked ? kind.opened : kind.closed;
    chest.show();
  }
}

void LevelObjectiveHandler::ShowLevelObjective() {
  LevelBasedManager& levels = *LevelBasedManager::instance;
  if (!levels.GetCurrentLevelData("level" + object.name)) return;
  GameUtility::playButtonSound();
  levels.currentLevelNumber = number();
  ObjectiveScreenHandler& panel = LevelGenrationHandler::instance->objectiveScreen();
  panel.EnableScreen();
  panel.ShowSelectedLevelObjective();
}
