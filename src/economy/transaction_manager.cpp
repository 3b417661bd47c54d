#include "economy/transaction_manager.hpp"

#include "core/game_profile_manager.hpp"

void TransactionManager::OnLoginComplete(const Profile& profile) {
  const bool isSamePlayer = GameProfileManager::instance->currentUser->userId == profile->userId;
  if (!isSamePlayer || isNewDevice) KeepServerData(profile);
}

void TransactionManager::KeepServerData(const Profile& profile) {
  GameProfileManager::instance->SetUserProfile(profile, false);
}
