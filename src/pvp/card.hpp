#pragma once

#include <string>
#include <vector>

/// A player card of the card mode.
class Card {
 public:
  std::string keyname;
  /// "common", "gold" ...
  std::string cardType;
  int currentLevel = 1;
  /// By level; the first is the current one, 0 to 1.
  std::vector<float> battingAccuracy;
  std::vector<float> bowlingAccuracy;
};
