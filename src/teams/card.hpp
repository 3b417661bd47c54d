#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"

/// One cricketer's card, as the card mode's server issues it. `keyname` is the cricketer's key in the registry.
class Card {
 public:
  /// Two fractions of the cricketer's full ability: the one that he has now, and the one after the next upgrade.
  using Figures = std::vector<float>;

  std::string keyname;
  /// Begins at 0, and is the index into `cost` and `cardsRequiredToUpgrade`.
  int level = 0;
  /// "common" or "gold". Use `isGold` to ask, since older cards say "golden".
  std::string cardType;
  engine::json::Text upgradeClass;
  Figures battingAccuracy, bowlingAccuracy;
  Figures minPower, maxPower;
  Figures minBowlingSpeed, maxBowlingSpeed;
  Figures minTurn, maxTurn;
  Figures inSwing, outSwing;
  /// What the upgrade from each level takes: coins, and copies of the card.
  std::vector<int> cost, cardsRequiredToUpgrade;
  int skillPoints = 0;
  /// Copies that the player holds for the next upgrade.
  int noOfCards = 0;

  FIELDS(keyname, level, cardType, upgradeClass, battingAccuracy, bowlingAccuracy, minPower, maxPower, minBowlingSpeed,
         maxBowlingSpeed, minTurn, maxTurn, inSwing, outSwing, cost, cardsRequiredToUpgrade, skillPoints, noOfCards)

  Card GetNewCardCopy() const { return *this; }
  /// A copy of the card without its swing.
  Card getCopy() const;

  bool isGold() const { return cardType == "gold" || cardType == "golden"; }
  bool isAtTopLevel() const;
  /// The coins for the next upgrade; 0 at the top level.
  int GetCost() const;
  int copiesForUpgrade() const;
  bool hasCopiesForUpgrade() const { return !isAtTopLevel() && noOfCards >= copiesForUpgrade(); }
  /// False if the player holds enough copies to bring the card to its top level.
  bool needsCopies() const;

  /// The current value of one of the figures, from 0 to 1; 0 if the card lacks it.
  static float now(const Figures& figures);
  /// What the next upgrade adds to it.
  static float gain(const Figures& figures);
};
