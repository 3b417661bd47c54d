#include "economy/transaction_manager.hpp"

#include "core/game_profile_manager.hpp"

void TransactionManager::OnLoginComplete(const Profile& profile) {
  GameProfileManager::instance->SetUserProfile(profile, false);
}
