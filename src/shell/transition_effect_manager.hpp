#pragma once

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// Sweeps the logo over the screen between two views, at most once in a while.
class TransitionEffectManager : public engine::Single<TransitionEffectManager> {
 public:
  static inline engine::Ref<TransitionEffectManager>& TEM = instance;

  void PlayTransitionEffect(float afterSeconds);
  /// A paused match shows nothing of it.
  void HandleTransitionImages(bool show);

 private:
  using Widget = engine::ui::Widget;

  void wake() override;
  engine::Routine play(float afterSeconds);

  Widget& transitionEffect = widget<Widget>("transitionEffect");
  Widget& whiteStrip = widget<Widget>("whiteStrip");
  Widget& blueStrip = widget<Widget>("blueStrip");
  Widget& Icon = widget<Widget>("Icon");

  double shownTime = 0;
};
