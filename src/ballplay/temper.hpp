#pragma once

#include <string_view>

/// How batsmen go about it: each length of match has a pace of its own, and its last overs another.
namespace Kova::Core::BattingSystem {

struct Temper {
  /// Curve of how hard the computer hits.
  std::string_view force;
  /// By how many degrees strokes leave the bat lower.
  float keepsDown = 0;
  /// By how many metres strokes reach further than written: who need not hurry misses less.
  float reach = 0;
};

/// For the match and the over in play.
const Temper& temper();

}  // namespace Kova::Core::BattingSystem
