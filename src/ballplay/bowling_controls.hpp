#pragma once

#include "ballplay/ball_delivery.hpp"
#include "engine/component.hpp"

class BowlingControlUIHandler;
namespace Kova::Core::Common {
struct PlayerInfo;
}

/// One of the two ways to bowl, each with its own part of the bowling screen: `SwipeBowling` and `StickBowling`. Who
/// bats sees there what is bowled.
class BowlingControls : public engine::Component {
 public:
  using BallDelivery = Kova::Core::Common::BallDelivery;
  using BallDeliveryOutcome = Kova::Core::BowlingSystem::BallDeliveryOutcome;

  /// For the next ball.
  virtual void show(bool userBowls) = 0;
  virtual void hide() = 0;
  /// Each frame until the run-up, while the user bowls.
  virtual void choose() = 0;
  /// What the user has chosen, but for where it bounces.
  virtual void fill(BallDeliveryOutcome& ball) = 0;
  virtual void showComputersBall(const BallDeliveryOutcome& ball) = 0;
  /// The picture of the match's ball.
  virtual void setBall(const std::string& look) = 0;

 protected:
  static BowlingControlUIHandler& screen();
  /// Who bowls this ball.
  static const Kova::Core::Common::PlayerInfo& bowler();
};
