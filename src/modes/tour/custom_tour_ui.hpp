#pragma once

/// The screens of the custom tour. There are none yet.
class CustomTourUI {
 public:
  static inline CustomTourUI* instance = nullptr;

  /// Opens the saved tour.
  void loadTourMode(bool /*calledFromGameScene*/) {}
  void loadSeriesSettings() {}
  void backFromMatchSelection() {}
  void hideCurrentScreen() {}
};
