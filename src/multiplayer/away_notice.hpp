#pragma once

#include <string_view>

#include "engine/time.hpp"

namespace Kova::Multiplayer {

/// While a player is away the game stands still for the other one, who sees why and for how long at most.
class AwayNotice {
 public:
  explicit AwayNotice(float height) : height_(height) {}

  void show(std::string_view message, float seconds);
  /// Says something else meanwhile.
  void say(std::string_view message) const;
  /// Time stands still until that is answered.
  void giveWayToQuestion();
  void end();

  explicit operator bool() const { return static_cast<bool>(time_); }

 private:
  const float height_;
  engine::time::Hold time_;
};

}  // namespace Kova::Multiplayer
