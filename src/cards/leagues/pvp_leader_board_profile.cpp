#include "cards/leagues/pvp_leader_board_profile.hpp"

#include <array>

#include "engine/at.hpp"

ENGINE_COMPONENT(PvpLeaderBoardProfile)

void PvpLeaderBoardProfile::show(std::string_view place, std::string_view name, int stars) {
  rank.text = place;
  playerName.text = name;
  noOfStars.text = std::to_string(stars);
}

void PvpLeaderBoardProfile::clear() {
  rank.text.clear();
  playerName.text.clear();
}

void PvpLeaderBoardProfile::RankShield(int place, bool withNumber) {
  constexpr std::array kShields{"icon/medalGold", "icon/medalSilver", "icon/medalBronze"};
  const bool hasShield = place >= 1 && place <= static_cast<int>(kShields.size());
  shieldImage.setShown(hasShield);
  rank.setShown(!hasShield || withNumber);
  if (hasShield) shieldImage.sprite = engine::at(kShields, place - 1);
}
