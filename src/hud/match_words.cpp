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

}  // namespace

std::string situationInWords() {
  const Match& match = *Match::mmd;
  const Innings& innings = *match.currentInnings;
  if (isTestMatch()) {
    const int over = Umpire::ump->isLastDayOver(innings) ? DaySystem::lastOver() : DaySystem::oversRecorded();
    return fmt::format("DAY {} SESSION {}", DaySystem::getDayInt(over), DaySystem::getSessionInt(over));
  }
  if (innings.isFirstInnings() && match.gameMode->mode != Mode::CHASETARGET) return "";
  const OverManagement& scorer = *innings.overManager;
  const int need = match.target - scorer.totalRuns;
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
  if (yours == theirs) return "MATCH TIED";
  const Team& winner = yours > theirs ? *match.yourTeam : *match.opponentTeam;
  return fmt::format("{} WON BY {}{}", upper(winner.fullName), marginOf(winner, std::abs(yours - theirs)),
                     match.reducedOverDLS > 0 ? " (REVISED TARGET)" : "");
}
