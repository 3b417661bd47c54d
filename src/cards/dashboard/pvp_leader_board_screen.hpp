#pragma once

#include <vector>

#include "cards/card_records.hpp"
#include "engine/json.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

// The leaderboard as the device stores it for each player.

struct LederboardElement {
  /// Set only in the player's own entry.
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

/// The leaderboard that is opened from the leagues. Until the server has answered it shows what the player saw last.
class PvPleaderBoardScreen : public engine::Single<PvPleaderBoardScreen> {
 public:
  /// Opens the screen, which is made at first use.
  static void open();
  void GoToLeaderBoardScreen();
  void GoToDashBoardScren();

  void checkInternet();
  void LeaderBoardApi();
  void getLeaderBoard();

 private:
  void take(const PvpLeaderBoardData& board);

  LeaderboardInfo leaderBoardInfo;
  Widget& selfProfile = widget<Widget>("selfProfile");
  Scroll& places = widget<Scroll>("places");
};
