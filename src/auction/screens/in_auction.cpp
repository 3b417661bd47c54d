#include "auction/screens/in_auction.hpp"

#include <array>

#include "engine/at.hpp"
#include "engine/ui/widget.hpp"
#include "shell/widgets/widgets_below.hpp"

namespace VazAuction {

engine::ui::Sprite spriteOf(Role role) {
  constexpr std::array kSprites{"PlayerRoleSprite/BATSMAN", "PlayerRoleSprite/BOWLER", "PlayerRoleSprite/ALL_ROUNDER",
                                "PlayerRoleSprite/KEEPER"};
  return engine::at(kSprites, role);
}

void showPlayer(const engine::Object& row, const DataHolder& player) {
  widgetBelow<engine::ui::Text>(row, "playerName").text = player.PlayerName;
  widgetBelow<engine::ui::Image>(row, "role").sprite = spriteOf(player.PlayerType);
  row.need("overseas").setShown(player.isOverseas());
}

}  // namespace VazAuction
