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

/// One man on a scorecard. Who has nothing to show yet is pale, and who is in play stands out.
class ScoreCardItem : public TextRow {
 protected:
  enum class Part { absent, none, over, inPlay };
  /// In capitals, from the left.
  void show(std::vector<std::string> values, Part part);
};

/// Name, how he was out in two columns, runs, balls, fours, sixes and strike rate.
class BattingScoreCardItem : public ScoreCardItem {
 public:
  /// In the innings in play, and in an earlier one.
  void setData(const Player& p);
  void setData(const Player& p, int inningIndex);
};

/// Name, overs, maidens, runs, wickets, no-balls, wides and economy, once he has completed an over.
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
