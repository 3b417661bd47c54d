#pragma once

/// The way from the card of a match of the selected series into the game.
class WTCMatchCardUI {
 public:
  explicit WTCMatchCardUI(int matchIndex) : matchIndex_(matchIndex) {}

  /// A new match goes by squad, settings and ground; one that was left is taken up at once.
  void SelectMatch() const;
  /// The last step; asks about a match that was left.
  void LoadToGameScene() const;

 private:
  void LoadGame() const;

  int matchIndex_;
};
