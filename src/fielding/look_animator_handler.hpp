#pragma once

#include "engine/animation/face_shape.hpp"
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

/// Makes heads and eyes follow the ball and those on whom a match turns, and lets both sides feel what a ball has
/// brought.
class LookAnimatorHandler : public engine::Single<LookAnimatorHandler> {
 public:
  engine::Ref<engine::Object> ball;

  void Enable(Player& selectedPlayer, HeadLookPreset selectedAnimation);
  void AssignObjectToFollow(Player& selectedPlayer);

 private:
  void start() override;
  void update() override;

  /// How the two sides feel.
  struct Moods {
    engine::Expression batting = engine::Expression::calm, fielding = engine::Expression::calm;
    bool operator==(const Moods&) const = default;
  };
  Moods moods() const;
  engine::Object* seenByAll() const;
  void followBall() const;
  Moods moods_;
};
