#pragma once

/// Offers a free hit for watching a video, between two balls. Never made.
class ForcedFreeHit {
 public:
  static ForcedFreeHit* FFH;

  void ShowFreeHitButton() {}
  void HideFreeHitButton() {}
};
inline ForcedFreeHit* ForcedFreeHit::FFH = new ForcedFreeHit;

/// Offers an over of perfect deliveries. Never made.
class ForcedPerfectOver {
 public:
  static ForcedPerfectOver* FPO;

  void ShowPerfectOverPanel() {}
  void HidePerfectOverPanel() {}
};
inline ForcedPerfectOver* ForcedPerfectOver::FPO = new ForcedPerfectOver;

/// Offers to save a batsman who is out. Nothing grants it yet.
class ReverseDismissalScreen {
 public:
  static ReverseDismissalScreen* instance;

  bool isGranted = false;
  bool isVisible = false;

  bool canUserSaveWickets() const { return isGranted; }
  void show() { isVisible = true; }
};
inline ReverseDismissalScreen* ReverseDismissalScreen::instance = new ReverseDismissalScreen;
