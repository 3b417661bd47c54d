#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Kova::Tournament {

/// A knock-out match. "A1" is the first of group A, "W2" and "L2" are winner and loser of the second knock-out match.
struct KnockoutMatch {
  std::string_view matchType;
  std::string_view teamA, teamB;
};
/// The knock-out matches of one stage, in playing order.
using KnockoutRound = std::vector<KnockoutMatch>;

/// The rules of a kind of tournament: how its groups are drawn, and the ladder to the final.
struct TournamentFormat {
  enum class Draw {
    once,   // everyone meets everyone else of his group
    twice,  // the same, and all of it once more
    halves  // the two halves of the list play twice among themselves, and once or twice against each other
  };

  std::string_view className;
  /// By which the configuration, the save, the reward and the trophy know it.
  std::string_view displayName;
  int groups;
  Draw draw;
  /// So many of each group go on.
  int places;
  const std::vector<KnockoutRound>& rounds;
  int leastTeams, mostTeams;
  /// Two sides join each group once the user's is known.
  bool hasLateTeams = false;

  int stages() const { return static_cast<int>(rounds.size()) + 1; }
  bool canBePlayedBy(std::span<const std::string> teams) const;

  static const TournamentFormat* fromDisplayName(std::string_view name);
  static const TournamentFormat* fromClassName(std::string_view name);
  /// Also that of the league which follows an auction.
  static const TournamentFormat& indiaT20League();
};

}  // namespace Kova::Tournament
