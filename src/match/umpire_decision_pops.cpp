#include "match/umpire_decision_pops.hpp"

#include "core/my_debug.hpp"
#include "match/ump_decisions.hpp"

ENGINE_COMPONENT(UmpireDecisionPops)

engine::Ref<UmpireDecisionPops> UmpireDecisionPops::instance;

void UmpireDecisionPops::wake() {
  instance = this;
  umpireAnimationRoot.hide();
}

engine::ui::Widget* UmpireDecisionPops::popOf(int decision) const {
  switch (decision) {
    case UmpDecisions::SIX:
      return &SIX;
    case UmpDecisions::FOUR:
      return &FOUR;
    case UmpDecisions::WIDE:
      return &WIDE;
    case UmpDecisions::NO_BALL:
      return &NOBALL;
    case UmpDecisions::OUT:
    case UmpDecisions::LEG_UMPIRE_OUT:
      return &OUT;
    case UmpDecisions::FREE_HIT:
      return &FREEHIT;
    case UmpDecisions::NOT_OUT:
    case UmpDecisions::LEG_UMPIRE_NOT_OUT:
      return &NOTOUT;
    default:
      return nullptr;
  }
}

void UmpireDecisionPops::PlayDecisionAnim(int animToPlay) {
  Widget* const chosen = popOf(animToPlay);
  if (!chosen) return;
  umpireAnimationRoot.show();
  for (Widget* pop : {&OUT, &SIX, &FOUR, &NOBALL, &WIDE, &FREEHIT, &NOTOUT}) pop->setShown(pop == chosen);
}

void UmpireDecisionPops::hideAllAnimations() {
  umpireAnimationRoot.hide();
  MyDebug::_log("Hide all umpire animations ");
}
