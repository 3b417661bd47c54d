#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/services_player.hpp"
#include "engine/single.hpp"

class DynamicScrollView;

/// Shows a leaderboard of the game services, and stores the player's own place.
class CustomLeaderBoard : public engine::Single<CustomLeaderBoard> {
 public:
  using Scores = engine::player::Scores;
  using Callback = std::function<void(const Scores&)>;
  enum class TimeSpan { today, week, allTime };

  std::string leaderBoardID;

  void LoadAllTImeScores(const std::string& currentLbId, DynamicScrollView& fillInScrollView, Callback callback = {});
  // Does nothing: no screen uses daily or weekly scores.
  void LoadDailyScores(DynamicScrollView& /*fillInScrollView*/, const Callback& /*callback*/) {}
  void LoadWeeklyScores(DynamicScrollView& /*fillInScrollView*/, const Callback& /*callback*/) {}
  void LoadScores(const std::string& board, TimeSpan span, DynamicScrollView& fillInScrollView, Callback callback = {});
  /// The profile with this id, or null.
  static const engine::player::Profile* FindUser(const std::vector<engine::player::Profile>& profiles,
                                                 std::string_view userid);
};
