#pragma once

/// A row of choices of which one is on.
class HorizontalButtonsLayout {
 public:
  void ButtonClick(int /*value*/) {}
};

/// What the player sets. Its own screen is not built yet; the start screen has the switches that matter to the ear.
class Settings {
 public:
  static inline HorizontalButtonsLayout* commentryLayout = nullptr;

  /// Stored, and heard at once.
  static void setSound(bool on);
  /// English or Hindi, from the next match on.
  static void setCommentary(bool english);
};
