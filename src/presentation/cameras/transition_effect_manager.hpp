#pragma once

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// Moves the logo across the screen between two views. After each time it rests for a few seconds.
class TransitionEffectManager : public engine::Single<TransitionEffectManager> {
 public:
  static inline engine::Ref<TransitionEffectManager>& TEM = instance;

  void PlayTransitionEffect(float afterSeconds);
  bool isPlaying() const { return transitionEffect.isShown(); }
  /// Shows or hides the pictures of the effect. Hidden while a match is paused.
  void HandleTransitionImages(bool show);

 private:
  void wake() override;
  engine::Routine play(float afterSeconds);

  Widget& transitionEffect = widget<Widget>("transitionEffect");
  Widget& whiteStrip = widget<Widget>("whiteStrip");
  Widget& blueStrip = widget<Widget>("blueStrip");
  Widget& Icon = widget<Widget>("Icon");

  double shownTime = 0;
};
