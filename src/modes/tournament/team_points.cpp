#include "modes/tournament/team_points.hpp"

#include "engine/text.hpp"
#include "modes/match_card.hpp"
#include "modes/tournament/tournament_config.hpp"

ENGINE_COMPONENT(TeamPoints)

namespace {

/// Rounded to three decimals. Adding 0.0 turns a "-0", which rounding can give, into "0".
std::string inWords(float netRunRate) { return engine::text::number(engine::text::rounded(netRunRate, 3) + 0.0); }

}  // namespace

void TeamPoints::ShowItem(const Kova::Tournament::PointsTableSingleData& side, bool goesOn, bool isOwn) {
  teamRank.text = std::to_string(side.TeamRank);
  teamName.text = shownSide(side.TeamName);
  TeamFlag.sprite = flagOf(teamName.text);
  matchesPlayed.text = std::to_string(side.TotalMatches);
  matchesWon.text = std::to_string(side.MatchesWon);
  matchesLost.text = std::to_string(side.MatchesLost);
  matchesTied.text = std::to_string(side.MatchesTied());
  netRunRate.text = inWords(side.runsAnOver());
  teamPoints.text = std::to_string(side.Points);
  through.setShown(goesOn);
  if (isOwn) dynamic_cast<engine::ui::Panel&>(object).setStyle("rowOwn");
}
