#pragma once

#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"
#include "auction/game_view.hpp"

namespace VazAuction {

/// A whole auction. It needs no scene: where none gives it a view, whoever calls `passSecond` in a loop has it over in
/// no time.
class ApplicationGameManager {
 public:
  GameModel model;
  GameView view;
  GameController controller{model, view};
};

}  // namespace VazAuction
