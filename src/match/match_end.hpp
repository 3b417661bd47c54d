#pragma once

#include <optional>
#include <string>
#include <string_view>

class Team;

/// What came of a match. The economy pays it, the mode in play keeps it, and the summary shows it.
struct MatchResult {
  /// Of all innings; in a chase the opponent's are one less than the target.
  int yourScore = 0;
  int oppScore = 0;
  bool isWin = false;
  /// Also a drawn Test.
  bool isTie = false;
  bool isDrawn = false;
  /// Who won, and by how much.
  std::string inWords;
  /// The analytics have been told.
  bool isReported = false;
  /// Of a realtime match: what it was played for is paid.
  bool isSettled = false;

  /// A series, a stage or a tournament that ended with this match.
  struct SeriesEnd {
    enum class Title { Won, Lost, Tied, Qualified };
    Title title = Title::Won;
    std::string text;
    /// Name of the picture.
    std::string trophy;
    /// Shows the trophy in grey.
    bool isMissed = false;
    int tickets = 0;
  };
  std::optional<SeriesEnd> series;
};

/// Who has won a match that is over; none of a tie or a draw.
const Team* winningSide();
/// With its last ball: the mode in play keeps what has been won, whatever shows until the summary comes.
void keepResult();
/// The end of the match in play, in this order: the verdict, what it means for its mode, the reward, the report.
void endMatch();
/// Tells the analytics. For modes that pay their matches themselves; everybody else's are told of by `endMatch`.
void reportMatchEnd(std::string_view result, std::string_view endReason);
/// The opponent of a realtime match has gone: the user has won, before anybody tells him.
void endLeftMatch(std::string_view endReason);
