#include "match/umpires/umpire_decision_pops.hpp"

#include "ballplay/ball_deliverer.hpp"
#include "core/my_debug.hpp"
#include "fielding/player.hpp"
#include "match/in_play.hpp"
#include "match/player_data.hpp"
#include "match/std_positions.hpp"
#include "match/umpires/ump_decisions.hpp"
#include "teams/player_info.hpp"

ENGINE_COMPONENT(UmpireDecisionPops)

engine::Ref<UmpireDecisionPops> UmpireDecisionPops::instance;

void UmpireDecisionPops::wake() {
  instance = this;
  umpireAnimationRoot.hide();
}

void UmpireDecisionPops::PlayDecisionAnim(int animToPlay) {
  switch (animToPlay) {
    case UmpDecisions::SIX:
      return popSIX();
    case UmpDecisions::FOUR:
      return popFOUR();
    case UmpDecisions::WIDE:
      return popWIDE();
    case UmpDecisions::NO_BALL:
      return popNOBALL();
    case UmpDecisions::OUT:
    case UmpDecisions::LEG_UMPIRE_OUT:
      return popOUT();
    case UmpDecisions::FREE_HIT:
      return popFREEHIT();
    case UmpDecisions::NOT_OUT:
    case UmpDecisions::LEG_UMPIRE_NOT_OUT:
      return popNOTOUT();
  }
}

void UmpireDecisionPops::popWIDE() {
  const float passed = BallDeliverer::bd->GetBallPositionAtZ(places().battingWicket.position().z).x;
  const bool isOnLegSide = (passed > 0) == striker().data->info->isRightHanded;
  wideReason.text = isOnLegSide ? "Too far down the leg side" : "Too far outside the off stump";
  pop(WIDE);
}

void UmpireDecisionPops::pop(const Widget& chosen) {
  umpireAnimationRoot.show();
  for (Widget* each : {&OUT, &SIX, &FOUR, &NOBALL, &WIDE, &FREEHIT, &NOTOUT}) each->setShown(each == &chosen);
}

void UmpireDecisionPops::hideAllAnimations() {
  umpireAnimationRoot.hide();
  MyDebug::_log("Hide all umpire animations ");
}
