#include "modes/championship/wtc_match_selection_ui.hpp"

#include "engine/at.hpp"
#include "engine/scene.hpp"
#include "modes/championship/wtc_manager.hpp"
#include "modes/championship/wtc_match_card_ui.hpp"
#include "modes/match_card.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(WTCMatchSelectionUI)

using State = MatchCard::State;

namespace {

const WTCSeries& series() { return *WTCManager::instance->wtcTour.selectedSeries; }

State stateOf(const WTCMatch& match) {
  if (!match.isCompleted) return match.isActive ? State::Resumable : match.isLocked ? State::Locked : State::Playable;
  return match.isMatchTie || match.isMatchDraw ? State::Tied : match.isMatchWon ? State::Won : State::Lost;
}

/// The line below a finished match. Empty if the card's state, such as "TIE", already says it.
std::string resultOf(const WTCMatch& match) {
  if (!match.isCompleted || match.isMatchTie) return {};
  if (match.isMatchDraw) return "DRAW";
  return match.isMatchWon || !series().isUserSeries ? match.winningTeam + " WON" : series().teamA.teamName + " LOST";
}

}  // namespace

void WTCMatchSelectionUI::GenerateMatchList() {
  ClearOldElement();
  screenTitle.text = WTCManager::instance->titleOf(series());
  for (int i = 0; i < series().totalMatches; ++i) addMatch(i);
  InstantiateWinningCard();
  resetSeriesButton.setShown(series().isUserSeries && !series().isCompleted);
  scrollContent.setPosition(0);
}

void WTCMatchSelectionUI::ClearOldElement() { destroyChildren(scrollContent); }

void WTCMatchSelectionUI::addMatch(int index) {
  const WTCMatch& match = engine::at(series().seriesMatches, index);
  MatchCard& card = engine::build("match_card", scrollContent).component<MatchCard>();
  card.showMatch("MATCH " + std::to_string(index + 1), series().teamA.teamName, series().teamB.teamName, stateOf(match),
                 resultOf(match));
  card.button.pressed.join(card, [index] { WTCMatchCardUI(index).SelectMatch(); });
}

void WTCMatchSelectionUI::InstantiateWinningCard() {
  const WTCSeries& cs = series();
  MatchCard& card = engine::build("match_card", scrollContent).component<MatchCard>();
  const auto show = [&](State state, std::string_view status) { card.showTrophy("Tournament/WTC", state, status); };
  if (!cs.isCompleted) return show(State::Locked, "TEST SERIES");
  if (cs.isSeriestTie) return show(State::Tied, "SERIES DRAWN");
  if (!cs.isSeriestWon) return show(State::Lost, "YOU LOST");
  show(State::Won, cs.isUserSeries ? "YOU WON" : cs.winningTeam + " WON");
}
