#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

class Innings;
namespace Kova::Core::Common {
struct BallChar;
struct PlayerData;
}  // namespace Kova::Core::Common

namespace nets::told {

/// An innings as its balls tell it. All figures are counted anew from the deliveries, and none is taken from the
/// scorer.
struct Book {
  using Ball = Kova::Core::Common::BallChar;
  using Man = Kova::Core::Common::PlayerData;

  struct Batting {
    int runs = 0, balls = 0, fours = 0, sixes = 0;
    const Ball* out = nullptr;  // the ball that got him out
  };
  struct Bowling {
    int runs = 0, wickets = 0, balls = 0, wides = 0, noBalls = 0, maidens = 0;
  };

  std::vector<const Ball*> balls;
  int runs = 0, wickets = 0, legal = 0, extras = 0, fours = 0, sixes = 0;
  std::vector<std::pair<int, int>> falls;  // runs and wickets at each fall
  std::map<const Man*, Batting> batting;
  std::map<const Man*, Bowling> bowling;
  /// The deliveries since the last complete over, and those of that over.
  std::vector<const Ball*> over, overBefore;

  Book() = default;
  explicit Book(const Innings& innings);

  /// Nothing but zeros for a man who has not batted or bowled.
  Batting batted(const Man* man) const;
  Bowling bowled(const Man* man) const;
  const Ball* last() const { return balls.empty() ? nullptr : balls.back(); }
  /// "4.3"
  std::string overs() const;
  /// Runs an over; 0 before the first legal ball.
  float rate() const;

  // What a ball is worth, by the laws and by the game's own rules.
  static int runsOff(const Ball& ball);
  static int extrasOf(const Ball& ball);
  /// "4", "WD", "NB+2", "W+1"
  static std::string mark(const Ball& ball);
};

}  // namespace nets::told
