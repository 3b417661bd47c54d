#include "cards/pvp_manager.hpp"
#include "core/player/game_profile_manager.hpp"
#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// The panel in a card match's opening that shows the two players against each other.
class CardRivals : public engine::Component {
  void enable() override;

  Widget& pvpMatchVsScreen = widget<Widget>("pvpMatchVsScreen");
  Text& userName = widget<Text>("userName");
  Text& userStarText = widget<Text>("userStarText");
  Text& userSkillPoints = widget<Text>("userSkillPoints");
  Text& opponentName = widget<Text>("opponentName");
  Text& opponentStarText = widget<Text>("opponentStarText");
  Text& opponentSkillPoints = widget<Text>("opponentSkillPoints");
};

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
