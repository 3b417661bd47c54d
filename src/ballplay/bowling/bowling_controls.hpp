#pragma once

#include "ballplay/bowling/ball_delivery.hpp"
#include "core/forward.hpp"
#include "engine/component.hpp"

class BowlingControlUIHandler;

/// One of the two ways to bowl, `SwipeBowling` and `StickBowling`, each with its own part of the bowling screen. A user
/// who bats sees there what is bowled.
class BowlingControls : public engine::Component {
 public:
  using BallDelivery = Kova::Core::Common::BallDelivery;
  using BallDeliveryOutcome = Kova::Core::BowlingSystem::BallDeliveryOutcome;

  /// Opens the controls for the next ball.
  virtual void show(bool userBowls) = 0;
  virtual void hide() = 0;
  /// Called in each frame in which the user can choose his ball.
  virtual void choose() = 0;
  /// Writes what the user has chosen into `ball`, except where it bounces.
  virtual void fill(BallDeliveryOutcome& ball) = 0;
  virtual void showComputersBall(const BallDeliveryOutcome& ball) = 0;
  /// Shows the match's ball. `look` names its picture.
  virtual void setBall(const std::string& look) = 0;

 protected:
  static BowlingControlUIHandler& screen();
  /// The current bowler.
  static const Kova::Core::Common::PlayerInfo& bowler();
};
