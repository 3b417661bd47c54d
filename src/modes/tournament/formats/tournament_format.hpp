#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Kova::Tournament {

/// A knock-out match. Its sides are places: "A1" is the first of group A; "W2" and "L2" are the winner and the loser of
/// the second knock-out match.
struct KnockoutMatch {
  std::string_view matchType;
  std::string_view teamA, teamB;
};
/// The knock-out matches of one stage, in playing order.
using KnockoutRound = std::vector<KnockoutMatch>;

/// The rules of one kind of tournament: how its groups are drawn, and the knock-out matches up to the final.
struct TournamentFormat {
  enum class Draw {
    once,   // each side meets each other side of its group
    twice,  // the same, with all fixtures repeated
    halves  // each half of the list plays twice among itself, and once or twice against the other half
  };

  std::string_view className;
  /// The name that the configuration, the save, the reward and the trophy use.
  std::string_view displayName;
  int groups;
  Draw draw;
  /// How many sides of each group reach the knock-out stage.
  int places;
  const std::vector<KnockoutRound>& rounds;
  int leastTeams, mostTeams;
  /// True if each group is completed by two more sides once the user's side is known.
  bool hasLateTeams = false;

  int stages() const { return static_cast<int>(rounds.size()) + 1; }
  bool canBePlayedBy(std::span<const std::string> teams) const;

  static const TournamentFormat* fromDisplayName(std::string_view name);
  static const TournamentFormat* fromClassName(std::string_view name);
  /// The format of the Indian league, which the league after an auction shares.
  static const TournamentFormat& indiaT20League() { return *fromClassName("IndiaT20League"); }
};

}  // namespace Kova::Tournament
