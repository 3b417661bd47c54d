#include "cards/card_rivals.hpp"

#include "cards/pvp_manager.hpp"
#include "core/player/game_profile_manager.hpp"

ENGINE_COMPONENT(CardRivals)

void CardRivals::enable() {
  const bool isCardMatch = PvPManager::instance->isUserPlayingPvPMode;
  pvpMatchVsScreen.setShown(isCardMatch);
  if (!isCardMatch) return;
  const UserProfile &user = *GameProfileManager::instance->currentUser, &rival = PvPManager::instance->opponentProfile;
  userName.text = user.name;
  userStarText.text = std::to_string(user.stars);
  userSkillPoints.text = std::to_string(user.teamSkillPoints);
  opponentName.text = rival.name;
  opponentStarText.text = std::to_string(rival.stars);
  opponentSkillPoints.text = std::to_string(rival.teamSkillPoints);
}
