#include "cards/bags/bag_drop.hpp"
#include "core/bag_kinds.hpp"
#include "core/sharing/app_rating_handler.hpp"
#include "engine/single.hpp"
#include "hud/match_summary.hpp"
#include "presentation/cameras/transition_effect_manager.hpp"

/// A small panel for the end of a match, for scenes that need only the bag and the buttons of `MatchSummary`. The
/// result itself is in `MatchResult`.
class MatchResultPanel : public engine::Single<MatchResultPanel> {
 public:
  bool isWin = false;

  void ShowMatchResult() {
    if (MatchSummary::needToShowTransition()) TransitionEffectManager::TEM->PlayTransitionEffect(0);
    if (!isWin) return;
    if (CheckIfBagDropUnlocked())
      BagDrop::offer(*this, unlocketBagId, [] {}, &MatchSummary::hideMatchSummary);
    else if (AppRatingHandler::instance)
      AppRatingHandler::instance->ShowRatePopup();
  }

  void HideMatchResult() { MatchSummary::hideMatchSummary(); }

  bool CheckIfBagDropUnlocked() {
    unlocketBagId = BagDrop::roll();
    return unlocketBagId != CricketBagIds::none;
  }

  int GetWinningStreak() const { return MatchSummary::GetWinningStreak(); }
  void OnClickFbFollow() { MatchSummary::ms->OnClickFbFollow(); }
  void FBShareOnTimelineButton(bool isTie) { MatchSummary::share(isTie, isWin); }
  void FBLoginButton() { MatchSummary::FBLoginButton(); }

 private:
  CricketBagIds unlocketBagId = CricketBagIds::none;
};

ENGINE_COMPONENT(MatchResultPanel, ACTIONS(ShowMatchResult, HideMatchResult, OnClickFbFollow, FBLoginButton))
