#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Names a decision between two views of the match, where the umpire isn't shown.
class UmpireCutSceneUIHandler : public engine::Component {
 public:
  static engine::Ref<UmpireCutSceneUIHandler> instance;

  void UmpireTransition(int decision);
  static engine::ui::Sprite GetDecisionSprite(int decision);
  /// The pause screen takes them away.
  void HandleTransitionImages(bool show);

 private:
  void wake() override;
  engine::Routine sweep();

  engine::ui::Widget& transitionEffect = widget<engine::ui::Widget>("transitionEffect");
  engine::ui::Widget& whiteStrip = widget<engine::ui::Widget>("whiteStrip");
  engine::ui::Widget& blueStrip = widget<engine::ui::Widget>("blueStrip");
  engine::ui::Image& imgDecision = widget<engine::ui::Image>("imgDecision");
  engine::RoutineHandle running;
};
