#pragma once

class HorizontalButtonsLayout;

/// What the player sets. Its own screen is not built yet; the start screen has the switches that matter to the ear.
class Settings {
 public:
  static inline Settings* instance = nullptr;
  static inline HorizontalButtonsLayout* commentryLayout = nullptr;

  void MangeBattingUI() {}

  /// Stored, and heard at once.
  static void setSound(bool on);
  /// English or Hindi, from the next match on.
  static void setCommentary(bool english);
};
