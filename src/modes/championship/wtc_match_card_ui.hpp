#pragma once

/// Starts or continues a match of the selected series when its card is pressed.
class WTCMatchCardUI {
 public:
  explicit WTCMatchCardUI(int matchIndex) : matchIndex_(matchIndex) {}

  /// Takes the player through squad and match settings before a new match. An unfinished match continues at once.
  void SelectMatch() const;
  /// Opens the match. If a match of the championship is saved, asks first whether to continue it.
  void LoadToGameScene() const;

 private:
  void LoadGame() const;

  int matchIndex_;
};
