#include "auction/screens/plain_room.hpp"

#include "auction/screens/in_auction.hpp"
#include "engine/scene.hpp"

namespace VazAuction {

ENGINE_COMPONENT(PlainRoom)

void PlainRoom::pass(float seconds, Over over) {
  if (engine::headless()) return over();
  step.stop();
  step = later(gameModel().Skipped ? seconds / 3 : seconds, std::move(over));
}

}  // namespace VazAuction
