#include "match/umpires/umpire_decision_pops.hpp"

#include "core/debugging/my_debug.hpp"
#include "match/umpires/ump_decisions.hpp"

ENGINE_COMPONENT(UmpireDecisionPops)

void UmpireDecisionPops::wake() { umpireAnimationRoot.hide(); }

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

void UmpireDecisionPops::pop(const Widget& chosen) {
  umpireAnimationRoot.show();
  for (Widget* each : {&OUT, &SIX, &FOUR, &NOBALL, &WIDE, &FREEHIT, &NOTOUT}) each->setShown(each == &chosen);
}

void UmpireDecisionPops::hideAllAnimations() {
  umpireAnimationRoot.hide();
  MyDebug::_log("Hide all umpire animations ");
}
