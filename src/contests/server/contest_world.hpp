#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "contests/contest_records.hpp"

/// The contests of a game without a contest server: when they open and close, who else takes part, and with what score.
/// All of it is computed from the date. Nothing is stored, and a board that is asked for twice is the same.
namespace contest_world {

/// A contest, or the sum of a week or a month. Each campaign has one contest a day, which closes at the campaign's own
/// hour; the next one opens at once.
struct Contest {
  int id = 0;
  int campaignID = 0;
  // In ticks, UTC.
  std::int64_t opens = 0, closes = 0;

  /// When the result is declared. An innings that was under way when the contest closed still counts until then.
  std::int64_t declared() const;
  std::string leaderboardID() const { return "board_" + std::to_string(id); }
  bool isSum() const;

  /// The contest as the server's reply describes it at the time `now`.
  CampaignContest onTheWire(std::int64_t now) const;
};

std::optional<Contest> contestWithId(int id);
/// The contests of all campaigns that close between yesterday and so many days ahead.
std::vector<Contest> contestsAround(std::int64_t now, int days);
/// The week or month that is running, and those that begin within so many days.
std::vector<Contest> sumsAround(int campaignID, std::int64_t now, int days);

/// A row of a leaderboard: somebody's best innings in a contest, or all points of a week or month.
struct Place {
  std::string name;
  int score = 0;
  /// Decide between equal scores: more runs win, then the earlier time.
  int runs = 0;
  std::int64_t at = 0;
};

/// The player's own best innings in a contest.
struct OwnBest {
  int contestID = 0;
  int score = 0, runs = 0;
  std::int64_t at = 0;
};
/// Whoever asks for a board.
struct Viewer {
  std::string name;
  std::vector<OwnBest> bests;
  /// Contests that opened before this, in ticks, UTC, have half as many rivals, each of whom comes every day. The
  /// player has seen their boards in an older version of the game, so they stay as they are.
  std::int64_t moreRivalsFrom = 0;
  /// Contests that opened before this, in ticks, UTC, keep the first recorded innings, for the same reason.
  std::int64_t newInningsFrom = 0;
};

/// The leaderboard at the time `now`, the best first. The viewer is on it only with an innings in `bests`, and no
/// rival has the viewer's name.
std::vector<Place> board(const Contest& contest, std::int64_t now, const Viewer& viewer);
/// The rank on a board, from 1; 0 for a name that is not on it.
int rankOf(const std::vector<Place>& board, std::string_view name);

/// Rupees.
int prizeOf(int rank);
/// The points that a contest's rank adds on the weekly and monthly boards.
int pointsOf(int rank, int players);
std::vector<std::string> prizeTable();
std::vector<std::string> pointTable();

}  // namespace contest_world
