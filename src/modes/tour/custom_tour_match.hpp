#pragma once

/// Starts or continues a match of the selected series.
class CustomTourMatch {
 public:
  explicit CustomTourMatch(int index) : index_(index) {}

  /// Takes the player through squad and match settings before a new match. An unfinished match continues at once.
  void selectMatch() const;
  /// Opens the match. If a match of the tour is saved, asks first whether to continue it.
  void loadToGameScene() const;

 private:
  void loadGame() const;
  static void eventCalls();

  int index_;
};
