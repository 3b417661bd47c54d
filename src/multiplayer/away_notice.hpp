#pragma once

#include <string_view>

#include "engine/time.hpp"

namespace Kova::Multiplayer {

/// Stops game time while one of the players is away, and tells the other why and for how long at most.
class AwayNotice {
 public:
  explicit AwayNotice(float height) : height_(height) {}

  void show(std::string_view message, float seconds);
  /// Changes the message while it is shown.
  void say(std::string_view message) const;
  /// Hides the message for a dialog. Game time stays stopped.
  void giveWayToQuestion();
  void end();

  explicit operator bool() const { return static_cast<bool>(time_); }

 private:
  const float height_;
  engine::time::Hold time_;
};

}  // namespace Kova::Multiplayer
