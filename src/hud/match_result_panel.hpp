#pragma once

#include "core/bag_kinds.hpp"
#include "engine/single.hpp"

/// A small result beside the summary, for scenes that want no more than the bag and the buttons. `MatchResult` is the
/// result itself.
class MatchResultPanel : public engine::Single<MatchResultPanel> {
 public:
  bool isWin = false;

  void ShowMatchResult();
  void HideMatchResult();
  bool CheckIfBagDropUnlocked();
  int GetWinningStreak() const;
  void OnClickFbFollow();
  void FBShareOnTimelineButton(bool isTie);
  void FBLoginButton();

 private:
  CricketBagIds unlocketBagId = CricketBagIds::none;
};
