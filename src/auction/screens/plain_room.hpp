#pragma once

#include "auction/game_view.hpp"
#include "engine/component.hpp"

namespace VazAuction {

/// A room of which nothing is seen: it gives the steps of a turn the time that the screens need to tell of them.
class PlainRoom : public engine::Component, public Room {
 public:
  void ReadingForNextPlayer(Over over) override { pass(2, std::move(over)); }
  void AskForRTM(Over over) override { pass(2.5f, std::move(over)); }
  void ResponseForRTM(Over over) override { pass(2, std::move(over)); }
  void FinalGive(Over over) override { pass(3, std::move(over)); }
  void stop() override { step.stop(); }

 private:
  /// Who skips players is in a hurry.
  void pass(float seconds, Over over);

  engine::RoutineHandle step;
};

}  // namespace VazAuction
