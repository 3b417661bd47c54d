#include "hud/in_game_return_button_handler.hpp"

#include "core/dialogs/notification_message.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"
#include "presentation/ground/load_game_scenes.hpp"

ENGINE_COMPONENT(InGameReturnButtonHandler, action(&InGameReturnButtonHandler::UpdateHandler),
                 action(&InGameReturnButtonHandler::refuse))

void InGameReturnButtonHandler::UpdateHandler() {
  if (CutSceneManager::csm->scenesAvailableToShow)
    refuse();
  else if (LoadGameScenes::instance)
    LoadGameScenes::instance->loadpauseScreen();
}

void InGameReturnButtonHandler::refuse() { NotificationMessage::nm->ComeAndShow("YOU CAN PAUSE AT THE NEXT BALL"); }
