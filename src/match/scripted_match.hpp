#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "match/game_mode.hpp"

/// Plays a match without bat and ball: each delivery is drawn or taken from a list, whatever waits for a player goes
/// on. For checks of the rules, and for whole matches in seconds.
class ScriptedMatch : public engine::Component {
 public:
  /// Fills the match record as the menus do. The first side is the user's, and bats first.
  static void setUp(const std::shared_ptr<GameMode>& mode, Mode kind, int overs, std::string_view yourTeam = "IND",
                    std::string_view opponentTeam = "AUS");

  /// As `ScoreBook` writes them; once they are used up, and from the start where there are none, balls are drawn.
  std::vector<std::string> balls;
  /// The cards of all innings.
  static std::string cards();
  static bool isOver();

 private:
  void update() override;
  void bowl();

  std::size_t bowled_ = 0;
};
