#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Innings;
class Team;
namespace Kova::Core::Common {
struct BallChar;
}

/// A match that is written down ball by ball, to compare the game's scoring with a card filled in by hand.
///
///     20 overs
///     India: Sharma, Gill, Kohli, ...
///     Australia: Head, Warner, ...
///
///     Starc: 0 1 4 W Wd 2 0
///     Cummins: 6 Nb+4 RO+1
///     Cummins to Gill: 0 0 1
///     Cummins: 0
///
/// The first side bats first; an empty line before an over begins the next innings. A ball is what happened, joined by
/// "+": runs run (0 to 9; 4r and 6r were run, 1b and 2lb are byes, which count as the striker's), a boundary (4 or 6),
/// Wd, Nb, and the wicket: W caught, Wb bowled, Wl leg before, RO the striker run out or stumped, ROn the other one run
/// out. Batsmen come in as listed. A line may name the one who faces all its balls, and must where the batsmen had
/// crossed before a wicket, where one takes the place of another who is hurt, and where that one comes back.
/// Substitutes stand in the list after the eleven.
class ScoreBook {
 public:
  /// Sets up a scene of its own.
  ScoreBook(int overs, std::vector<std::string> firstSide, std::vector<std::string> secondSide);

  void startInnings(int number);
  /// Where no batsman is named, the one whose turn it is faces.
  void bowl(std::string_view bowler, std::string_view balls, std::string_view batsman = {});
  const Innings& innings() const;

  /// The cards of all innings; throws where a line cannot be read.
  static std::string score(std::string_view text);

  /// The next ball of an innings. Who is out is marked so.
  static std::shared_ptr<Kova::Core::Common::BallChar> read(std::string_view ball, const Innings& innings);

 private:
  void face(std::string_view batsman);
};

/// The card of an innings as newspapers print it.
std::string scorecard(const Innings& innings);
/// Of all innings of the match.
std::string scorecards();
