#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/forward.hpp"
#include "engine/component.hpp"
#include "engine/json.hpp"

namespace app {

/// What a player sees of one ball. Both devices of a realtime match should show the same.
struct SeenBall {
  /// The innings, over and ball.
  std::string place;
  /// The bowler, the side of the wicket from which he bowls, and the batsman.
  std::string bowling;
  /// Length and speed in the words of the screen. Both are empty where the ball was not bowled.
  std::string length, speed;
  /// The name of the field setting. `men` are all thirteen players at the start of the run-up.
  std::string field;
  struct Man {
    std::string name;
    /// A fielder's `PositionName`. It decides whether he crouches or walks in.
    int pose = 0;
    /// The place on the ground, across and along the pitch, in metres.
    std::array<float, 2> at{};
    FIELDS(name, pose, at)
  };
  std::vector<Man> men;
  /// The fielder who runs for the struck ball.
  std::string fielder;
  FIELDS(place, bowling, length, speed, field, men, fielder)
};

/// Records what this device shows of each ball of a realtime match.
class SeenBalls : public engine::Component {
 public:
  SeenBalls();
  const std::vector<SeenBall>& all() const { return balls_; }

 private:
  void lateUpdate() override;
  void stateChanged(const Innings& innings);
  void ballScored(const Kova::Core::Common::BallChar& ball);

  std::vector<SeenBall> balls_;
  /// The length that is written on the pitch while the bowler aims. It disappears during the run-up.
  std::string markedLength_;
};

/// Compares what two devices have shown. Returns one line for each kind of difference: how often it occurred, and the
/// first time.
std::vector<std::string> differences(const std::vector<SeenBall>& one, const std::vector<SeenBall>& other);

}  // namespace app
