#pragma once

#include "core/config.hpp"

/// Bags, energy and invitations of the card mode.
struct CardModeConfig : Config<CardModeConfig> {
  // Percent.
  int bagdropProbability = 20;
  float proBagProbability = 70;
  float championBagProbability = 10;
  float starBagProbability = 20;
  int bagdropWinningStreak = 0;
  /// Minutes.
  double energyRefillTime = 5;
  /// What a service for invited friends pays for each.
  int referralCoins = 100;

  FIELDS(bagdropProbability, proBagProbability, championBagProbability, starBagProbability, bagdropWinningStreak,
         energyRefillTime, referralCoins)

  void changed() override;
};
