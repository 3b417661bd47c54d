#include "contests/custom_leader_board.hpp"

#include "core/debugging/my_debug.hpp"
#include "engine/look_up.hpp"
#include "engine/preferences.hpp"
#include "shell/widgets/dynamic_scroll_view.hpp"

ENGINE_COMPONENT(CustomLeaderBoard)

void CustomLeaderBoard::LoadAllTImeScores(const std::string& currentLbId, DynamicScrollView& fillInScrollView,
                                          Callback callback) {
  LoadScores(currentLbId, TimeSpan::allTime, fillInScrollView, std::move(callback));
}

void CustomLeaderBoard::LoadScores(const std::string& board, TimeSpan /*span*/, DynamicScrollView& list,
                                   Callback callback) {
  constexpr std::size_t kRows = 100;
  Scores scores = engine::player::topScores(board);
  if (scores.top.size() > kRows) scores.top.resize(kRows);
  if (callback) callback(scores);

  list.ClearOldElement();
  list.youRank.text = scores.own.rank > 0 ? std::to_string(scores.own.rank) : "";
  engine::preferences::set("Zelmo.Player.PreviousRank", scores.own.rank);
  list.yourName.text = engine::player::name();
  list.yourScore.text = std::to_string(scores.own.value);
  if (scores.own.rank > 0) engine::preferences::set("Zelmo.Player.PreviousScore", std::to_string(scores.own.value));
  MyDebug::_cashModeLog("CustomLeaderBoard id :: " + leaderBoardID);

  for (const engine::player::Score& score : scores.top) {
    const engine::player::Profile* const who = FindUser(scores.profiles, score.userId);
    list.AddNewElement(score.rank, who ? who->name : "**unk_" + score.userId + "**", std::to_string(score.value));
  }
}

const engine::player::Profile* CustomLeaderBoard::FindUser(const std::vector<engine::player::Profile>& profiles,
                                                           std::string_view userid) {
  return engine::lookUp(profiles, userid, &engine::player::Profile::id);
}
