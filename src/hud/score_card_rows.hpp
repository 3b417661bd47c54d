#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"
#include "shell/widgets/tables.hpp"

class Innings;
class Player;
class Team;
namespace Kova::Core::Common {
struct PlayerInningData;
}

/// One player's row on a scorecard. The row is pale while it has nothing to show, and stands out while its player is in
/// play.
class ScoreCardItem : public TextRow {
 protected:
  enum class Part { absent, none, over, inPlay };
  /// Fills the row's texts from the left, in capitals.
  void show(std::vector<std::string> values, Part part);
};

/// A batsman's row: name, how he was out in two columns, runs, balls, fours, sixes and strike rate.
class BattingScoreCardItem : public ScoreCardItem {
 public:
  /// Shows the player's figures in the innings in play, or in an earlier one.
  void setData(const Player& p);
  void setData(const Player& p, int inningIndex);
};

/// A bowler's row: name, and once he has completed an over also overs, maidens, runs, wickets, no-balls, wides and
/// economy.
class BowlingScoreCardItem : public ScoreCardItem {
 public:
  void setData(const Player& p);
  void setData(const Player& p, int inningIndex);
  void clear() { show({}, Part::absent); }

 private:
  void setData(const Player& p, const Kova::Core::Common::PlayerInningData& bowled, bool isBowling);
};

/// An innings on a scorecard: eleven rows of a side, the fall of wickets, the extras and the total.
class ScoreCardInningData : public engine::Component {
 public:
  void show(const Innings& inning, const Team& t);

 protected:
  virtual void showRows(const Innings& inning, const Team& t, bool isInPlay) = 0;

 private:
  engine::ui::Text& fowText = widget<engine::ui::Text>("fowText");
  engine::ui::Text& extrasText = widget<engine::ui::Text>("extrasText");
  engine::ui::Text& runsOverText = widget<engine::ui::Text>("runsOverText");
};

class BattingScoreCardInningData : public ScoreCardInningData {
  void wake() override { playerSCItem = object.allBelow<BattingScoreCardItem>(); }
  void showRows(const Innings& inning, const Team& t, bool isInPlay) override;

  std::vector<BattingScoreCardItem*> playerSCItem;
};

class BowlingScoreCardInningData : public ScoreCardInningData {
  void wake() override { playerSCItem = object.allBelow<BowlingScoreCardItem>(); }
  void showRows(const Innings& inning, const Team& t, bool isInPlay) override;

  std::vector<BowlingScoreCardItem*> playerSCItem;
};
