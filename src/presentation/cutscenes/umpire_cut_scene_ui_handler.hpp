#pragma once

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// Names a decision between two views of the match, where the umpire isn't shown.
class UmpireCutSceneUIHandler : public engine::Single<UmpireCutSceneUIHandler> {
 public:
  void UmpireTransition(int decision);
  void hide();
  /// Returns the picture that names a decision, or none if the decision has no name.
  engine::ui::Sprite GetDecisionSprite(int decision) const;
  /// Shows or hides the pictures. The pause screen hides them.
  void HandleTransitionImages(bool show);

 private:
  void wake() override { hide(); }
  engine::Routine sweep();

  static constexpr float transitionSpeed = 2;
  const engine::ui::Sprite imgSix = "decision/six", imgFour = "decision/four", imgWide = "decision/wide",
                           imgNoball = "decision/noBall", imgOut = "decision/out", imgNotOut = "decision/notOut",
                           imgFreeHit = "decision/freeHit";

  engine::ui::Widget& transitionEffect = widget<engine::ui::Widget>("transitionEffect");
  engine::ui::Widget& whiteStrip = widget<engine::ui::Widget>("whiteStrip");
  engine::ui::Widget& blueStrip = widget<engine::ui::Widget>("blueStrip");
  engine::ui::Image& imgDecision = widget<engine::ui::Image>("imgDecision");
  engine::RoutineHandle running;
};
