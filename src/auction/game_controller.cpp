#include "auction/game_controller.hpp"

#include "auction/game_model.hpp"

namespace VazAuction {

void GameController::DoRetain() {
  view.room->PlayCutScene(auctionManager.enter(Phase::over, [this] { auctionManager.ChangePool(); }));
}

}  // namespace VazAuction
