#include "cards/bags/match_result_panel.hpp"

#include "cards/bags/bag_drop.hpp"
#include "core/sharing/app_rating_handler.hpp"
#include "hud/match_summary.hpp"
#include "presentation/cameras/transition_effect_manager.hpp"

ENGINE_COMPONENT(MatchResultPanel, ACTIONS(ShowMatchResult, HideMatchResult, OnClickFbFollow, FBLoginButton))

void MatchResultPanel::ShowMatchResult() {
  if (MatchSummary::needToShowTransition()) TransitionEffectManager::TEM->PlayTransitionEffect(0);
  if (!isWin) return;
  if (CheckIfBagDropUnlocked())
    BagDrop::offer(*this, unlocketBagId, [] {}, &MatchSummary::hideMatchSummary);
  else if (AppRatingHandler::instance)
    AppRatingHandler::instance->ShowRatePopup();
}

bool MatchResultPanel::CheckIfBagDropUnlocked() {
  unlocketBagId = BagDrop::roll();
  return unlocketBagId != CricketBagIds::none;
}

void MatchResultPanel::HideMatchResult() { MatchSummary::hideMatchSummary(); }
int MatchResultPanel::GetWinningStreak() const { return MatchSummary::GetWinningStreak(); }
void MatchResultPanel::OnClickFbFollow() { MatchSummary::ms->OnClickFbFollow(); }
void MatchResultPanel::FBShareOnTimelineButton(bool isTie) { MatchSummary::share(isTie, isWin); }
void MatchResultPanel::FBLoginButton() { MatchSummary::FBLoginButton(); }
