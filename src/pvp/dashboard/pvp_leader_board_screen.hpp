#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"
#include "pvp/card_records.hpp"

// The leaderboard as the device keeps it for each player.

struct LederboardElement {
  /// Only the player's own entry has one.
  engine::json::Text userId;
  int stars = 0, rank = 0;
  engine::json::Text name, currentLeagueName;
  FIELDS(userId, stars, rank, name, currentLeagueName)
};
struct LeaderboardInfo {
  LederboardElement self;
  std::vector<LederboardElement> leaderboard;
  FIELDS(self, leaderboard)
};

/// The leaderboard behind the leagues: as the player saw it last, until the server has answered.
class PvPleaderBoardScreen : public engine::Single<PvPleaderBoardScreen> {
 public:
  /// Made at first use.
  static void open();
  void GoToLeaderBoardScreen();
  void GoToDashBoardScren();

  void checkInternet();
  void LeaderBoardApi();
  void getLeaderBoard();

 private:
  void take(const PvpLeaderBoardData& board);

  LeaderboardInfo leaderBoardInfo;
  engine::ui::Widget& selfProfile = widget<engine::ui::Widget>("selfProfile");
  engine::ui::Scroll& places = widget<engine::ui::Scroll>("places");
};
