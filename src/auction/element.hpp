#pragma once

namespace VazAuction {

struct GameModel;
struct GameView;
class GameController;

/// Base of all that rules an auction, so that each part reaches the others.
class Element {
 public:
  Element(GameModel& itsModel, GameView& itsView, GameController& itsController)
      : model(itsModel), view(itsView), controller(itsController) {}

 protected:
  GameModel& model;
  GameView& view;
  GameController& controller;
};

}  // namespace VazAuction
