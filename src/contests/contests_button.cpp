#include "contests/contests_button.hpp"

#include "contests/cl_login_manager.hpp"
#include "contests/contest_config.hpp"
#include "core/game_utility.hpp"
#include "engine/ui/controls.hpp"
#include "shell/menu_ui_manager.hpp"

ENGINE_COMPONENT(ContestsButton, action(&ContestsButton::OnClickZCLButton))

void ContestsButton::wake() {
  if (!ContestConfig::get().enableZclButton) dynamic_cast<engine::ui::Button&>(object).setAction("");
}

void ContestsButton::OnClickZCLButton() {
  GameUtility::playButtonSound();
  if (!MenuUIManager::instance->ShowNoInternetORGuestProfilePopup("ZCL", false))
    CLLoginManager::instance->OnClickZCLButton();
}
