#pragma once

/// Sweeps the logo over the screen between two views. Not shown yet.
class TransitionEffectManager {
 public:
  static TransitionEffectManager* TEM;

  void PlayTransitionEffect(float /*afterSeconds*/, float /*speed*/ = 2) {}
  void HandleTransitionImages(bool /*show*/) {}
};
inline TransitionEffectManager* TransitionEffectManager::TEM = new TransitionEffectManager;
