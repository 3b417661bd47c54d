#include "devtools/animator_speed_reporter.hpp"

#include <fmt/format.h>

#include "fielding/player.hpp"
#include "match/innings/innings.hpp"
#include "match/match.hpp"
#include "teams/team.hpp"

ENGINE_COMPONENT(AnimatorSpeedReporter)

Player* AnimatorSpeedReporter::currentBatsman() {
  const Innings* const innings = Match::mmd ? Match::mmd->currentInnings.get() : nullptr;
  return innings && innings->battingTeam ? innings->battingTeam->currentBatsman.get() : nullptr;
}

void AnimatorSpeedReporter::update() {
  if (!reportSpeed) return;
  if (const Player* batsman = animator ? nullptr : currentBatsman()) animator = batsman->animator;
  animatorSpeedString = animator ? fmt::format("Speed: {:g}", animator->speed) : "null";
}
