#include "modes/levels/level_based_pause_menu_controller.hpp"

#include "hud/pause_menu.hpp"

ENGINE_COMPONENT(LevelBasedPauseMenuController, ACTIONS(resume, leave))

void LevelBasedPauseMenuController::wake() { panel.hide(); }

void LevelBasedPauseMenuController::appFocus(bool /*focus*/) {
  if (panel.isShown()) SetDataForPauseMenu();
}

void LevelBasedPauseMenuController::resume() { PauseMenu::pm->resumeBtn(); }
void LevelBasedPauseMenuController::leave() { PauseMenu::pm->saveAndQuitBtn(); }
