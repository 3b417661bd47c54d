#pragma once

#include <string_view>

namespace Kova::Core::Common {
class PlayerInfo;
}

/// How the computer's batsmen go about it.
namespace Kova::Core::BattingSystem {

struct Temper {
  /// Curve of how hard they hit.
  std::string_view force;
  /// By how many degrees the ball leaves the bat higher than the stroke alone would have it.
  float loft = 0;
  /// How much less far a stroke to one side reaches to the other, in metres: who plays across the line misses.
  float acrossTheLine = 0;
};

/// For the match and the over in play.
const Temper& temper();
/// Of this batsman now: a bowler by trade loses more.
float acrossTheLine(const Common::PlayerInfo& batsman);

}  // namespace Kova::Core::BattingSystem
