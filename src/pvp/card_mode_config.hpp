#pragma once

#include "core/bag_kinds.hpp"
#include "core/config.hpp"

/// Bags, energy and invitations of the card mode.
struct CardModeConfig : Config<CardModeConfig> {
  // Percent.
  int bagdropProbability = 20;
  float proBagProbability = kindOf(CricketBagIds::probag).share;
  float championBagProbability = kindOf(CricketBagIds::championbag).share;
  float starBagProbability = kindOf(CricketBagIds::starbag).share;
  int bagdropWinningStreak = 0;
  /// Minutes.
  double energyRefillTime = 5;
  /// What a service for invited friends pays for each.
  int referralCoins = 100;

  FIELDS(bagdropProbability, proBagProbability, championBagProbability, starBagProbability, bagdropWinningStreak,
         energyRefillTime, referralCoins)

  void changed() override;

  /// How often each kind drops, of the bags that do. The star bags have what the two before them leave of a hundred.
  std::array<float, kBagKinds.size()> bagShares() const;
};
