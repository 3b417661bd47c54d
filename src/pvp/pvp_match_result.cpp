#include "pvp/pvp_match_result.hpp"

#include "core/game_utility.hpp"
#include "hud/match_summary.hpp"
#include "match/innings/innings.hpp"
#include "match/match.hpp"
#include "match/score/over_management.hpp"
#include "match/team.hpp"
#include "pvp/pvp_manager.hpp"

MatchResultRequest PvPMatchResult::CalculatePvPData(const Team& yourTeam, bool hasCompletedMatch) {
  const auto verdict = [] {
    const MatchResult& result = Match::mmd->result;
    return result.isTie ? "tie" : result.isWin ? "win" : "lose";
  };
  MatchResultRequest request{.noOf50s = yourTeam.getNoOf50s(),
                             .noOf100s = yourTeam.getNoOf100s(),
                             .result = hasCompletedMatch ? verdict() : "lose",
                             .match_id = hasCompletedMatch ? PvPManager::instance->matchId : 0};
  if (const auto& innings = yourTeam.battingInnings1) {
    const OverManagement& scorer = *innings->overManager;
    request.runsScored = scorer.totalRuns;
    request.ballsFaced = yourTeam.getTotalBallsFacedAllInnings();
    request.noOf4s = yourTeam.getTotal4sInAllInnings();
    request.noOf6s = yourTeam.getTotal6sInAllInnings();
    request.noOfWkts = innings->wicketsFallen;
  }
  return request;
}

bool PvPMatchResult::isMatchRunning() {
  const PvPManager& manager = *PvPManager::instance;
  return manager.isUserPlayingPvPMode && !manager.isMatchDecided && GameUtility::IsGameSceneRunning() && Match::mmd &&
         Match::mmd->currentInnings && !(MatchSummary::ms && MatchSummary::ms->isMatchSummaryActive);
}

std::optional<MatchResultRequest> PvPMatchResult::toSend() {
  return isMatchRunning() ? std::nullopt : PvPManager::instance->GetPendingResultRequest();
}
