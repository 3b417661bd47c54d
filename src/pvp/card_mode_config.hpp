#pragma once

#include "core/config.hpp"

/// Bags and energy of the card mode.
struct CardModeConfig : Config<CardModeConfig> {
  // Percent.
  int bagdropProbability = 20;
  float proBagProbability = 70;
  float championBagProbability = 10;
  float starBagProbability = 20;
  int bagdropWinningStreak = 0;
  /// Minutes.
  double energyRefillTime = 5;

  FIELDS(bagdropProbability, proBagProbability, championBagProbability, starBagProbability, bagdropWinningStreak,
         energyRefillTime)

  void changed() override;
};
