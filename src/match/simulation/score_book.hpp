#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/forward.hpp"

/// A match that is written down ball by ball, to compare the game's scoring with a card filled in by hand.
///
///     20 overs
///     India: Wadhwa, Grover, Mahajan, ...
///     Australia: Hartigan, Barraclough, ...
///
///     Mallory: 0 1 4 W Wd 2 0
///     Tennant: 6 Nb+4 RO+1
///     Tennant to Grover: 0 1
///     Corrigan to Sethi, Grover: 0 0
///
/// The first side bats first; an empty line before an over begins the next innings, which may end at any ball. A super
/// over is a match of its own. Substitutes stand in the list after the eleven. How a ball is written: `WrittenBall`.
///
/// Batsmen come in as listed. A line may name the one who faces all its balls, and after a comma the one at the other
/// end. It must where the batsmen had crossed before a wicket or ran one short, and where one retires or comes back.
///
/// A line is an over or a part of one: another bowler finishes an over if his balls fit into it. The scorer counts in
/// sixes. If the umpires allowed five or seven balls, the batsmen still change ends there, and the card notes the
/// difference.
class ScoreBook {
 public:
  /// The cards of all innings. Throws, with the number of the line, where something cannot be scored.
  static std::string score(std::string_view text);

  /// Opens a scene of its own. The first name in each list is that of the side, the others are its players.
  ScoreBook(int overs, std::vector<std::string> firstSide, std::vector<std::string> secondSide);

  void startInnings(int number);
  /// Scores balls that are written as in `WrittenBall`. If no batsman is named, the one whose turn it is faces.
  void bowl(std::string_view bowler, std::string_view balls, std::string_view striker = {},
            std::string_view nonStriker = {});
  const Innings& innings() const;
  /// The scorecard of the innings in play.
  std::string card() const;

  /// Reads a written ball as the next one of `innings`. If a batsman is out, he is marked so.
  static std::shared_ptr<Kova::Core::Common::BallChar> read(std::string_view ball, const Innings& innings);

 private:
  void bowlLine(std::string_view line);
  bool beginsOver(const Player& bowler, int legalBalls) const;
  void callOver();

  /// Legal balls since the umpire called the last over.
  int ballsOfOver_ = 0;
  bool wasMiscounted_ = false;
};
