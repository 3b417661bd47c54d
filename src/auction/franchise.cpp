#include "auction/franchise.hpp"

#include "engine/at.hpp"

namespace VazAuction {

Mislenious Franchise::tally() const {
  Mislenious tally;
  tally.total = static_cast<int>(squad.size());
  for (const DataHolder* player : squad) {
    ++engine::at(tally.inLevel, player->NT);
    ++engine::at(tally.inRole, player->PlayerType);
    if (player->isOverseas()) ++engine::at(tally.overseasInRole, player->PlayerType);
    if (player->isMarquee())
      tally.hasMarqueeOfOthers |= player->PrevTeam != code;
    else if (player->SoldTo == code)
      ++engine::at(engine::at(tally.bought, player->PlayerType), player->Pool);
  }
  return tally;
}

}  // namespace VazAuction
