#pragma once

#include "engine/single.hpp"

class Player;

/// Why a cricketer's head follows the ball.
enum class HeadLookPreset {
  FIELDER_RUNNING,
  FIELDER_WALK,
  FIELDER_IDLE,
  FIELDER_IDLE_FIELD,
  KEEPER_CATCH,
  BOWLER_CATCH
};

/// Makes heads and eyes follow the ball.
class LookAnimatorHandler : public engine::Single<LookAnimatorHandler> {
 public:
  engine::Ref<engine::Object> ball;

  void Enable(Player& selectedPlayer, HeadLookPreset selectedAnimation);
  void AssignObjectToFollow(Player& selectedPlayer);

 private:
  void start() override;
  void update() override;
};
