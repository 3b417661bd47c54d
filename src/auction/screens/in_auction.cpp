#include "auction/screens/in_auction.hpp"

#include <array>

#include "engine/at.hpp"
#include "engine/ui/widget.hpp"
#include "shell/widgets/widgets_below.hpp"
#include "teams/all_player_data.hpp"
#include "teams/player_info.hpp"

namespace VazAuction {

engine::ui::Sprite spriteOf(Role role) {
  constexpr std::array kSprites{"PlayerRoleSprite/BATSMAN", "PlayerRoleSprite/BOWLER", "PlayerRoleSprite/ALL_ROUNDER",
                                "PlayerRoleSprite/KEEPER"};
  return engine::at(kSprites, role);
}

std::string abilityOf(const DataHolder& player) {
  const auto& info = *AllPlayerData::allPlayerInfos.at(player.stats.keyname);
  const std::string batting = std::to_string(info.battingSkill), bowling = std::to_string(info.bowlingSkill);
  if (player.PlayerType == Role::ALLROUNDER) return batting + "/" + bowling;
  return player.PlayerType == Role::BOWLER ? bowling : batting;
}

void showPlayer(const engine::Object& row, const DataHolder& player) {
  widgetBelow<engine::ui::Text>(row, "playerName").text = player.PlayerName;
  widgetBelow<engine::ui::Text>(row, "ability").text = abilityOf(player);
  widgetBelow<engine::ui::Image>(row, "role").sprite = spriteOf(player.PlayerType);
  row.need("overseas").setShown(player.isOverseas());
}

}  // namespace VazAuction
