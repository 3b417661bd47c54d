#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// A row of any contest leaderboard.
class ContestInfoLeaderboardItemData : public engine::Component {
 public:
  /// Fills the row. A rank of 0 shows none. The player's own row looks different.
  void Set(int rank, std::string_view name, int score);

 private:
  Text& rankText = widget<Text>("rank");
  Text& nameText = widget<Text>("playerName");
  Text& scoreText = widget<Text>("score");
  Image& shieldImage = widget<Image>("shield");
};

/// A row of two texts: a rank and its prize, or an event and its points.
class ZCLPrizePoolItem : public engine::Component {
 public:
  void setUpPrizePoolItem(std::string_view rank, std::string_view prizeAmount);
  void set(std::string_view event, std::string_view points);

 private:
  Text& rankText = widget<Text>("rank");
  Text& prizeAmountText = widget<Text>("prize");
};

struct CashLeagueLeaderboardData;

/// Replaces the rows of the list by one row for each entry of the board.
void fillBoard(engine::Object& list, const CashLeagueLeaderboardData& board);
/// Replaces the rows of the list by one row for each text such as "Rank 1:500".
void fillPrizes(engine::Object& list, const std::vector<std::string>& winningsPerRank);
/// The parts before and after the colon.
std::pair<std::string, std::string> splitAtColon(const std::string& text);
