#include "modes/levels/level_standing.hpp"

#include <fmt/format.h>

#include "engine/text.hpp"
#include "match/innings/innings.hpp"
#include "match/match.hpp"
#include "match/umpires/score_as_seen.hpp"
#include "modes/levels/level_based_manager.hpp"
#include "modes/levels/objective_status_controller.hpp"
#include "teams/team.hpp"

ObjectiveStatusController& LevelStanding::objectives() const { return *object.getBelow<ObjectiveStatusController>(); }

void LevelStanding::showSides(const Team& yours, const Team& theirs) {
  yourCountry.sprite = yours.flag;
  opponentCountry.sprite = theirs.flag;
  yourCountryName.text = engine::text::upper(yours.fullName);
  opponentCountryName.text = engine::text::upper(theirs.fullName);
}

void LevelStanding::showMatch() {
  const ScoreAsSeen asSeen;
  const LevelBasedManager& level = *LevelBasedManager::instance;
  const Innings& innings = *Match::mmd->currentInnings;
  showSides(*Match::mmd->yourTeam, *Match::mmd->opponentTeam);
  currentScore.text =
      fmt::format("CURRENT SCORE: {}-{}", level.totalRuns(), innings.wicketsFallen + level.currentlevel.wicketsFallen);
  overRemaining.text = "OVERS REMAINING: " + level.oversLeft();
  objectives().name(level.runsLeft());
  objectives().mark(level.matchComplete);
}
