#include "modes/tournament/stage_display_manager.hpp"

#include "engine/look_up.hpp"
#include "engine/text.hpp"
#include "modes/match_card.hpp"
#include "modes/tournament/tournament_handler.hpp"

ENGINE_COMPONENT(BracketMatch)
ENGINE_COMPONENT(StageDisplayManager)

using engine::text::lower;

void BracketMatch::show(const Kova::Tournament::TournamentSingleMatchData& match) {
  showSide(0, match.TeamA);
  showSide(1, match.TeamB);
  isTaken = true;
  if (match.IsMatchCompleted) sides[match.WinningTeam == match.TeamA ? 1 : 0]->opacity = 0.4f;
}

void BracketMatch::showSide(std::size_t place, std::string_view code) {
  names.at(place)->text = shownSide(code);
  flags.at(place)->sprite = flagOf(names[place]->text);
  sides.at(place)->setStyle(code == tournament().currentUserTeam ? "rowOwn" : "row");
}

BracketMatch* StageDisplayManager::slotOf(std::string_view matchType) const {
  const auto isFree = [&](const BracketMatch* slot) { return !slot->isTaken && slot->object.name == lower(matchType); };
  return engine::lookUpIf(object.allBelow<BracketMatch>(), isFree);
}

void StageDisplayManager::AssignTeams() {
  // The third of the table is known before the opponent, who is the winner of the eliminator.
  const auto& tables = tournament().currentPointsTable;
  if (BracketMatch* knockout = slotOf("KNOCKOUT"); knockout && !tables.empty() && tables.front().PointsTable.size() > 2)
    knockout->showSide(0, tables.front().PointsTable[2].TeamName);
  for (const auto& match : tournament().GetMatches()) {
    if (match.MatchType.starts_with("GROUP")) continue;
    if (BracketMatch* slot = slotOf(match.MatchType)) slot->show(match);
    if (!match.IsMatchCompleted) continue;
    // The first finalist is known before the second.
    if (match.MatchType == "QUALIFIER 1") slotOf("FINALS")->showSide(0, match.WinningTeam);
    if (lower(match.MatchType) != "finals") continue;
    winnerName.text = shownSide(match.WinningTeam);
    winnerFlag.sprite = flagOf(winnerName.text);
    winner.show();
  }
}
