#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/json.hpp"

class Innings;
namespace Kova::Core::Common {
struct BallChar;
}

namespace app {

/// One ball as a player sees it. The two devices of a realtime match should show the same.
struct SeenBall {
  /// Where in the match.
  std::string place;
  /// Who bowls it, from which side, and to whom.
  std::string bowling;
  /// As the screen names them. Both are empty where the ball was not let go.
  std::string length, speed;
  /// The name of the field, and all thirteen men as the run-up begins.
  std::string field;
  struct Man {
    std::string name;
    /// A fielder's `PositionName`, by which he crouches or walks in.
    int pose = 0;
    /// Across and along the ground, in metres.
    std::array<float, 2> at{};
    FIELDS(name, pose, at)
  };
  std::vector<Man> men;
  /// Who goes for it once it is struck.
  std::string fielder;
  FIELDS(place, bowling, length, speed, field, men, fielder)
};

/// Writes down what this device shows of each ball of a realtime match.
class SeenBalls : public engine::Component {
 public:
  SeenBalls();
  const std::vector<SeenBall>& all() const { return balls_; }

 private:
  void lateUpdate() override;
  void stateChanged(const Innings& innings);
  void ballScored(const Kova::Core::Common::BallChar& ball);

  std::vector<SeenBall> balls_;
  /// What the pitch says where the bowler aims. It is gone as he runs up.
  std::string markedLength_;
};

/// A line for each kind of thing that the two have seen differently: how often, and the first time.
std::vector<std::string> differences(const std::vector<SeenBall>& one, const std::vector<SeenBall>& other);

}  // namespace app
