#include "economy/transaction_manager.hpp"

#include "core/game_profile_manager.hpp"
#include "shell/load_game_menu.hpp"

void TransactionManager::OnLoginComplete(const Profile& profile) {
  const bool isSamePlayer = GameProfileManager::instance->currentUser->userId == profile->userId;
  if (!isSamePlayer || isNewDevice) KeepServerData(profile);
  if (LoadGameMenu::instance && LoadGameMenu::instance->runUpdateAndTutorial)
    LoadGameMenu::instance->UpdateAndTutorial();
}

void TransactionManager::KeepServerData(const Profile& profile) {
  GameProfileManager::instance->SetUserProfile(profile, false);
}
