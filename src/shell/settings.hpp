#pragma once

/// A row of choices of which one is on.
class HorizontalButtonsLayout {
 public:
  void ButtonClick(int /*value*/) {}
};

/// The settings' screen; it is not built yet.
class Settings {
 public:
  static inline HorizontalButtonsLayout* commentryLayout = nullptr;
};
