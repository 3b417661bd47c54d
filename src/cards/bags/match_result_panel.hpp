#pragma once

#include "core/bag_kinds.hpp"
#include "engine/single.hpp"

/// A small panel for the end of a match, for scenes that need only the bag and the buttons of `MatchSummary`. The
/// result itself is in `MatchResult`.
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
