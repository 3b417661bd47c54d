#include "pvp/card_rivals.hpp"

#include "core/game_profile_manager.hpp"
#include "match/match.hpp"
#include "match/team.hpp"
#include "pvp/pvp_manager.hpp"

ENGINE_COMPONENT(CardRivals)

void CardRivals::enable() {
  const bool isCardMatch = PvPManager::instance->isUserPlayingPvPMode && Match::mmd->opponentTeam;
  pvpMatchVsScreen.setShown(isCardMatch);
  if (!isCardMatch) return;
  const UserProfile& user = *GameProfileManager::instance->currentUser;
  userName.text = user.name;
  userStarText.text = std::to_string(user.stars);
  userSkillPoints.text = std::to_string(user.teamSkillPoints);
  opponentName.text = Match::mmd->opponentTeam->displayName;
}
