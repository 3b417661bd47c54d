#include "auction/rules/general_checking.hpp"

#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"
#include "engine/at.hpp"

namespace VazAuction {

namespace {

struct RoleLimits {
  int players, overseas;
  std::array<int, kGrades> bought;  // of grade A, B, C and D
};
// clang-format off
constexpr std::array<RoleLimits, kRoles> kLimits{{
    {8, 3, {3, 2, 2, 1}},  // batsmen
    {5, 2, {2, 2, 2, 2}},  // bowlers
    {6, 2, {2, 2, 2, 2}},  // all-rounders
    {4, 1, {2, 2, 2, 2}},  // wicketkeepers
}};
// clang-format on

}  // namespace

bool GeneralChecking::CheckGeneral(const Franchise& team, const DataHolder& player, Rupees price) const {
  if (controller.bidManager.whyNot(team, player, price)) return false;
  const bool isUser = team.code == model.MyTeam;
  if (isUser && model.FromUnsold && SquadNeeds::isNeeded(team, player)) return true;
  const Mislenious squad = team.tally();
  const RoleLimits& limits = engine::at(kLimits, player.PlayerType);
  if (engine::at(squad.inRole, player.PlayerType) >= limits.players) return false;
  if (player.isOverseas() && engine::at(squad.overseasInRole, player.PlayerType) >= limits.overseas) return false;
  // A bot takes only one marquee player from other franchises.
  if (player.isMarquee()) return player.PrevTeam == team.code || isUser || !squad.hasMarqueeOfOthers;
  const int bought = engine::at(engine::at(squad.bought, player.PlayerType), player.Pool);
  return bought < engine::at(limits.bought, player.Pool) && (isUser || controller.squadNeeds.isSpare(player));
}

}  // namespace VazAuction
