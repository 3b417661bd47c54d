#pragma once

#include "engine/global.hpp"

/// Offers a free hit for watching a video, between two balls. Never made.
class ForcedFreeHit {
 public:
  static inline engine::Global<ForcedFreeHit> FFH;

  void ShowFreeHitButton() {}
  void HideFreeHitButton() {}
};

/// Offers an over of perfect deliveries. Never made.
class ForcedPerfectOver {
 public:
  static inline engine::Global<ForcedPerfectOver> FPO;

  void ShowPerfectOverPanel() {}
  void HidePerfectOverPanel() {}
};

/// Offers to save a batsman who is out. Nothing grants it yet.
class ReverseDismissalScreen {
 public:
  static inline engine::Global<ReverseDismissalScreen> instance;

  bool isGranted = false;
  bool isVisible = false;

  bool canUserSaveWickets() const { return isGranted; }
  void show() { isVisible = true; }
};
