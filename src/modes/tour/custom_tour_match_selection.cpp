#include "modes/tour/custom_tour_match_selection.hpp"

#include "engine/at.hpp"
#include "engine/scene.hpp"
#include "match/match.hpp"
#include "modes/match_card.hpp"
#include "modes/tour/custom_tour_manager.hpp"
#include "modes/tour/custom_tour_match.hpp"
#include "shell/widgets/widgets_below.hpp"
#include "teams/team.hpp"

ENGINE_COMPONENT(CustomTourMatchSelection)

using State = MatchCard::State;

namespace {

const CustomSeries& tourSeries() { return *CustomTourManager::ctm->selectedSeries; }

State stateOf(const SeriesMatch& match) {
  if (match.result == "tie" || match.result == "draw") return State::Tied;
  if (match.isCompleted) return match.result == "won" ? State::Won : State::Lost;
  return match.isActive ? State::Resumable : match.isLocked ? State::Locked : State::Playable;
}

}  // namespace

void CustomTourMatchSelection::InitializeList() {
  ClearOldElement();
  screenTitle.text = tourSeries().title() + " SERIES";
  deleteButton.setShown(!tourSeries().isCompleted);
  for (int i = 0; i < tourSeries().totalMatches; ++i) addMatch(i);
  addTrophy();
  scrollContent.setPosition(0);
}

void CustomTourMatchSelection::ClearOldElement() { destroyChildren(scrollContent); }

void CustomTourMatchSelection::addMatch(int index) {
  const SeriesMatch& match = engine::at(tourSeries().seriesMatches, index);
  MatchCard& card = engine::build("match_card", scrollContent).component<MatchCard>();
  card.showMatch("Match " + std::to_string(index + 1), Match::mmd->yourTeam->displayName,
                 Match::mmd->opponentTeam->displayName, stateOf(match), match.result == "draw" ? "DRAW" : "");
  card.button.pressed.join(card, [index] { CustomTourMatch(index).selectMatch(); });
}

void CustomTourMatchSelection::addTrophy() {
  const CustomSeries& cs = tourSeries();
  const State state = !cs.isCompleted   ? State::Locked
                      : cs.isSeriestWon ? State::Won
                      : cs.isSeriestTie ? State::Tied
                                        : State::Lost;
  const std::string status = !cs.isCompleted   ? cs.title() + " SERIES"
                             : cs.isSeriestWon ? "YOU WON"
                             : cs.isSeriestTie ? "SERIES DRAWN"
                                               : "YOU LOST";
  engine::build("match_card", scrollContent)
      .component<MatchCard>()
      .showTrophy(CustomTourManager::getTrophyImage(cs), state, status);
}
