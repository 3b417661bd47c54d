#include "pvp/leagues/pvp_leader_board_profile.hpp"

#include <array>

#include "core/my_math.hpp"
#include "engine/at.hpp"

ENGINE_COMPONENT(PvpLeaderBoardProfile)

void PvpLeaderBoardProfile::show(std::string_view place, std::string_view name, int stars) {
  constexpr int kLongestName = 16;
  rank.text = place;
  playerName.text = Kova::Core::Common::MyMath::trimName(name, kLongestName);
  noOfStars.text = std::to_string(stars);
}

void PvpLeaderBoardProfile::clear() {
  rank.text.clear();
  playerName.text.clear();
}

void PvpLeaderBoardProfile::RankShield(int place) {
  constexpr std::array kShields{"icon/medalGold", "icon/medalSilver", "icon/medalBronze"};
  const bool hasShield = place >= 1 && place <= static_cast<int>(kShields.size());
  shieldImage.setShown(hasShield);
  rank.setShown(!hasShield);
  if (hasShield) shieldImage.sprite = engine::at(kShields, place - 1);
}
