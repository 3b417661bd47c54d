#pragma once

namespace VazAuction {

struct GameModel;
struct GameView;
class GameController;

/// Base of all rules of an auction: gives each of them the data, the view and the other rules.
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
