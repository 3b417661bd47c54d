#include "presentation/umpire_cut_scene_ui_handler.hpp"

#include "engine/ui/tween.hpp"
#include "match/ump_decisions.hpp"

ENGINE_COMPONENT(UmpireCutSceneUIHandler)

engine::Ref<UmpireCutSceneUIHandler> UmpireCutSceneUIHandler::instance;

void UmpireCutSceneUIHandler::wake() {
  instance = this;
  transitionEffect.hide();
}

void UmpireCutSceneUIHandler::UmpireTransition(int decision) {
  imgDecision.sprite = GetDecisionSprite(decision);
  running.stop();
  running = run(sweep(), engine::WhenHidden::goesOn);
}

engine::Routine UmpireCutSceneUIHandler::sweep() {
  transitionEffect.hide();
  transitionEffect.show();
  co_await engine::seconds(0.9f);
  engine::ui::hideWith(transitionEffect, "fadeOut");
}

engine::ui::Sprite UmpireCutSceneUIHandler::GetDecisionSprite(int decision) {
  using D = UmpDecisions;
  switch (decision) {
    case D::SIX:
      return "decision/six";
    case D::FOUR:
      return "decision/four";
    case D::WIDE:
      return "decision/wide";
    case D::NO_BALL:
      return "decision/noBall";
    case D::OUT:
    case D::LEG_UMPIRE_OUT:
      return "decision/out";
    case D::FREE_HIT:
      return "decision/freeHit";
    case D::NOT_OUT:
    case D::LEG_UMPIRE_NOT_OUT:
      return "decision/notOut";
    default:
      return {};
  }
}

void UmpireCutSceneUIHandler::HandleTransitionImages(bool show) {
  for (engine::ui::Widget* image : std::initializer_list<engine::ui::Widget*>{&imgDecision, &whiteStrip, &blueStrip})
    image->setShown(show);
}
