#pragma once

#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"
#include "auction/game_view.hpp"

namespace VazAuction {

/// A whole auction: its data, what shows it, and its rules. It needs no scene: without a view nothing is waited for,
/// and calling `passSecond` in a loop plays an auction at once.
class ApplicationGameManager {
 public:
  GameModel model;
  GameView view;
  GameController controller{model, view};
};

}  // namespace VazAuction
