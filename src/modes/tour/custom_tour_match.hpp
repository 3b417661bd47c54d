#pragma once

/// The way from a match of the selected series into the game.
class CustomTourMatch {
 public:
  explicit CustomTourMatch(int index) : index_(index) {}

  /// A new match goes by squad, settings and ground; one that was left is taken up at once.
  void selectMatch() const;
  /// The last step; asks about a match that was left.
  void loadToGameScene() const;

 private:
  void loadGame() const;
  static void eventCalls();

  int index_;
};
