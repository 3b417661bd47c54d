#include "hud/match_words.hpp"

#include <fmt/format.h>

#include "engine/text.hpp"
#include "match/day_system.hpp"
#include "match/in_play.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "match/team.hpp"
#include "match/umpires/umpire.hpp"

using engine::text::upper;

namespace {

std::string count(int number, std::string_view thing) {
  return fmt::format("{} {}{}", number, thing, number == 1 ? "" : "S");
}

std::string marginOf(const Team& winner, int runs) {
  const Match& match = *Match::mmd;
  const Innings& last = *match.currentInnings;
  if (last.battingTeam.get() == &winner)
    return count(match.powers.displayAvailableWickets() + match.powers.timesAwardedEarnWicket - last.wicketsFallen,
                 "WICKET");
  return (isTestMatch() && last.inningIndex == 2 ? "AN INNINGS AND " : "") + count(runs, "RUN");
}

/// Of an innings in limited overs. Who defends counts balls in the last over only, unless it has rained.
std::string remainder(bool isDefending) {
  const Match& match = *Match::mmd;
  const OverManagement& scorer = *match.currentInnings->overManager;
  const int balls = 6 - scorer.currentOver->getCountableDeliveries();
  const int overs = match.noOfOvers - static_cast<int>(scorer.overs.size());
  if (isDefending && match.reducedOverDLS == 0) {
    if (overs < 1) return fmt::format("{} {}", balls, balls < 2 ? "Ball" : "Balls");
  } else if (overs < 2) {
    return fmt::format("{} Balls", overs * 6 + balls);
  }
  return balls == 6 ? fmt::format("{}.0 Overs", overs + 1) : fmt::format("{}.{} Overs", overs, balls);
}

}  // namespace

std::string dayInWords(bool isSidesFirstInnings) {
  return fmt::format("INNINGS {} - DAY {} / SESSION {}", isSidesFirstInnings ? 1 : 2, DaySystem::getDayInt(),
                     DaySystem::getSessionInt());
}

std::string standingInWords() {
  const Match& match = *Match::mmd;
  const Innings& innings = *match.currentInnings;
  const Team &batting = *innings.battingTeam, &bowling = *innings.bowlingTeam;
  if (isTestMatch()) return dayInWords(batting.battingInnings1.get() == &innings);
  if (innings.isFirstInnings() && match.gameMode->mode != Mode::CHASETARGET)
    return upper(batting.fullName + " vs " + bowling.fullName);
  const int need = match.runsNeeded();
  if (&bowling == match.yourTeam.get())
    return upper(fmt::format("{} Need to defend {} {} in {}", bowling.fullName, need - 1, need - 1 > 1 ? "runs" : "run",
                             remainder(true)));
  return upper(fmt::format("{} Needs {} {} in {} with {} wickets", batting.fullName, need, need > 1 ? "runs" : "run",
                           remainder(false), match.powers.wicketsToLose() - innings.wicketsFallen));
}

std::string situationInWords() {
  const Match& match = *Match::mmd;
  const Innings& innings = *match.currentInnings;
  if (isTestMatch()) {
    const int over = Umpire::ump->isLastDayOver(innings) ? DaySystem::lastOver() : DaySystem::oversRecorded();
    return fmt::format("DAY {} SESSION {}", DaySystem::getDayInt(over), DaySystem::getSessionInt(over));
  }
  if (innings.isFirstInnings() && match.gameMode->mode != Mode::CHASETARGET) return "";
  const OverManagement& scorer = *innings.overManager;
  const int need = match.runsNeeded();
  const int balls = (match.noOfOvers - scorer.totalOvers()) * 6 - scorer.currentOver->getCountableDeliveries();
  return need > 0 && balls > 0 ? fmt::format("NEED {} FROM {}", need, count(balls, "BALL")) : "";
}

std::string taskInWords() {
  const Innings& innings = *Match::mmd->currentInnings;
  const std::string side = upper(innings.battingTeam->fullName);
  if (!isTestMatch()) return fmt::format("{} NEED {} TO WIN", side, count(Match::mmd->target, "RUN"));
  const int lead =
      innings.battingTeam->getTotalRunsScoredInAllInnings() - innings.bowlingTeam->getTotalRunsScoredInAllInnings();
  if (innings.inningIndex == 3) return fmt::format("{} NEED {} TO WIN", side, count(1 - lead, "RUN"));
  if (lead == 0) return "THE SCORES ARE LEVEL";
  return fmt::format("{} {} BY {}", side, lead < 0 ? "TRAIL" : "LEAD", count(std::abs(lead), "RUN"));
}

std::string resultInWords() {
  const Match& match = *Match::mmd;
  if (Umpire::ump->isDrawn(*match.currentInnings)) return "MATCH DRAWN";
  const auto [yours, theirs] = match.decidingRuns();
  // The scores alone would not explain it.
  const char* const why = match.wasTargetRevised() ? " (REVISED TARGET)" : "";
  if (yours == theirs) return std::string("MATCH TIED") + why;
  const Team& winner = yours > theirs ? *match.yourTeam : *match.opponentTeam;
  return fmt::format("{} WON BY {}{}", upper(winner.fullName), marginOf(winner, std::abs(yours - theirs)), why);
}
