#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "contests/contest_records.hpp"

/// The contests of a game that has no contest server: when they open and close, who else takes part, and what he makes.
/// All of it follows from the date, so that it is stored nowhere and a board that is asked twice is the same.
namespace contest_world {

/// Each campaign has one contest a day, which closes at an hour of its own; the next one opens at once.
struct Contest {
  int id = 0;
  int campaignID = 0;
  // Ticks, UTC.
  std::int64_t opens = 0, closes = 0;

  /// An innings that was under way when it closed still counts until then.
  std::int64_t declared() const;
  std::string leaderboardID() const { return "board_" + std::to_string(id); }
  bool isSum() const;

  /// As the campaigns' reply carries it, at that time.
  CampaignContest onTheWire(std::int64_t now) const;
};

std::optional<Contest> contestWithId(int id);
/// Those that are open, one a campaign, and each of their predecessors and successors within so many days.
std::vector<Contest> contestsAround(std::int64_t now, int days);
/// The week, or the month, that is running, and those that begin within so many days.
std::vector<Contest> sumsAround(int campaignID, std::int64_t now, int days);

/// Somebody's best innings in a contest, or all that a week has brought him.
struct Place {
  std::string name;
  int score = 0;
  /// Decide between equal scores; after them who was first.
  int runs = 0;
  std::int64_t at = 0;
};

/// What the player has made himself.
struct OwnBest {
  int contestID = 0;
  int score = 0, runs = 0;
  std::int64_t at = 0;
};

/// The best first. Of the player only with a post of his; no rival bears his name.
std::vector<Place> board(const Contest& contest, std::int64_t now, std::string_view player,
                         const std::vector<OwnBest>& own);
/// From 1; 0 for who is not on it.
int rankOf(const std::vector<Place>& board, std::string_view name);

/// Rupees.
int prizeOf(int rank);
/// What a contest's rank brings for the week and the month.
int pointsOf(int rank, int players);
std::vector<std::string> prizeTable();
std::vector<std::string> pointTable();

}  // namespace contest_world
