#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"

/// One cricketer's card, as the card mode's server issues it. The cricketer is the one of that key in the registry.
class Card {
 public:
  /// Fractions of what the cricketer can do: now, and after the next upgrade.
  using Figures = std::vector<float>;

  std::string keyname;
  /// From 0; also the place in `cost` and `cardsRequiredToUpgrade`.
  int level = 0;
  /// "common" or "gold"; ask `isGold`.
  std::string cardType;
  engine::json::Text upgradeClass;
  Figures battingAccuracy, bowlingAccuracy;
  Figures minPower, maxPower;
  Figures minBowlingSpeed, maxBowlingSpeed;
  Figures minTurn, maxTurn;
  Figures inSwing, outSwing;
  /// Coins, and copies of the card, for the upgrade from each level.
  std::vector<int> cost, cardsRequiredToUpgrade;
  int skillPoints = 0;
  /// Copies that the player holds for the next upgrade.
  int noOfCards = 0;

  FIELDS(keyname, level, cardType, upgradeClass, battingAccuracy, bowlingAccuracy, minPower, maxPower, minBowlingSpeed,
         maxBowlingSpeed, minTurn, maxTurn, inSwing, outSwing, cost, cardsRequiredToUpgrade, skillPoints, noOfCards)

  Card GetNewCardCopy() const { return *this; }
  /// Without the swing.
  Card getCopy() const;

  bool isGold() const { return cardType == "gold" || cardType == "golden"; }
  bool isAtTopLevel() const;
  /// Of the next upgrade; 0 at the top level.
  int GetCost() const;
  int copiesForUpgrade() const;
  bool hasCopiesForUpgrade() const { return !isAtTopLevel() && noOfCards >= copiesForUpgrade(); }

  /// Between 0 and 1. A card without that figure has 0.
  static float now(const Figures& figures);
  /// What the next upgrade adds.
  static float gain(const Figures& figures);
};
