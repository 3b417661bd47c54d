#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// A place on any board of the contests.
class ContestInfoLeaderboardItemData : public engine::Component {
 public:
  /// A rank of 0 is none. The player's own row looks different.
  void Set(int rank, std::string_view name, int score);

 private:
  engine::ui::Text& rankText = widget<engine::ui::Text>("rank");
  engine::ui::Text& nameText = widget<engine::ui::Text>("playerName");
  engine::ui::Text& scoreText = widget<engine::ui::Text>("score");
  engine::ui::Image& shieldImage = widget<engine::ui::Image>("shield");
};

/// A row of two texts: what a rank wins, or what an event is worth.
class ZCLPrizePoolItem : public engine::Component {
 public:
  void setUpPrizePoolItem(std::string_view rank, std::string_view prizeAmount);
  void set(std::string_view event, std::string_view points);

 private:
  engine::ui::Text& rankText = widget<engine::ui::Text>("rank");
  engine::ui::Text& prizeAmountText = widget<engine::ui::Text>("prize");
};

struct CashLeagueLeaderboardData;

/// One row an entry, in place of what was there.
void fillBoard(engine::Object& list, const CashLeagueLeaderboardData& board);
/// One row for each "Rank 1:500".
void fillPrizes(engine::Object& list, const std::vector<std::string>& winningsPerRank);
/// The parts before and after the colon.
std::pair<std::string, std::string> splitAtColon(const std::string& text);
