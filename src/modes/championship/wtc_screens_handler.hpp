#pragma once

/// The championship's screens. There are none yet.
class WTCScreensHandler {
 public:
  static inline WTCScreensHandler* instance = nullptr;

  /// Makes them once; their root becomes the menu's `wtcScreen`.
  static void InstantiatePrefab() {}
  /// Opens the step that the player has reached.
  void CheckUserProgressForScreens() {}
  void GoToTeamSelectionScreen() {}
  void GoToSeriesSelectionScreen(bool /*newSeries*/) {}
};
