#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"

/// Plays a match without bat and ball: each delivery is drawn or taken from a list, whatever waits for a player goes
/// on. For checks of the rules, and for whole matches in seconds.
class ScriptedMatch : public engine::Component {
 public:
  /// Plays the match whose scene is open.
  static ScriptedMatch& addToScene();

  /// The balls to bowl, as `WrittenBall` has them. Once they are used up, or if there are none, balls are drawn.
  std::vector<std::string> balls;

 private:
  void update() override;
  void bowl();

  std::size_t bowled_ = 0;
};
