#pragma once

#include <vector>

#include "contests/contest_records.hpp"
#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

/// A row of the hall of fame. With `kPodium` as its place it is one of the top three.
class CashLeagueFameUserRank : public engine::Component {
 public:
  static constexpr int kPodium = -1;

  void Set(const HallOfFame& player, int place);
  /// Fills the player's own row.
  void Set(const UserStatsHOF& own);
  /// Shows the row as empty.
  void reset();

 private:
  void paint(bool isOwn, bool hasPlace);

  Text& Txt_rank = widget<Text>("rank");
  Text& Txt_name = widget<Text>("playerName");
  Text& Txt_prize = widget<Text>("prize");
  Widget& IMG_bg = dynamic_cast<Widget&>(object);
};

/// Lists the players who have won most in the contests of all time.
class CLHallOfFame : public engine::Single<CLHallOfFame> {
 public:
  void EnableHallOfFame();
  void DisableHallOfFame();

 private:
  void TopThreePlayers(const std::vector<HallOfFame>& fame);
  void SetUserStats(const CashLeagueHallOfFameData& data);

  Widget& hallOfFamePanel = widget<Widget>("hallOfFamePanel");
  Scroll& content = widget<Scroll>("hallOfFameContent");
  std::vector<Widget*> topThree = widgets<Widget>("podium");
  Widget& motivationPanel = widget<Widget>("motivationPanel");
  Widget& userStats = widget<Widget>("ownFame");
};
