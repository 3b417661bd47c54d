#pragma once

/// A chase as it stands, by what is left.
struct Chase {
  int runs, balls, wickets;
  /// Runs that a side makes of a ball in such a match.
  float pace;
  /// Balls for which a batsman lasts in such a match.
  float stay;
  /// The match is drawn once the balls are used up, as a Test is.
  bool canBeDrawn = false;

  /// How much hangs on the next ball: about 1 in a tight last over, 0 once nothing can change the result.
  float suspense() const;

 private:
  /// What the batting side may hope for, from 0 for a sure defeat over a draw to 1 for a sure win.
  float prospects() const;
};

/// How much hangs on the next ball of the match in play, from 0 to 1. An innings that sets a target only warms up.
float suspense();
