#include "cards/card_mode_config.hpp"

#include <algorithm>

CONFIG(CardModeConfig)

std::array<float, kBagKinds.size()> CardModeConfig::bagShares() const {
  std::array<float, kBagKinds.size()> shares{};
  std::ranges::transform(kBagKinds, shares.begin(), &BagKind::share);
  shares[0] = proBagProbability;
  shares[1] = championBagProbability;
  shares[2] = std::max(0.0f, 100 - proBagProbability - championBagProbability);
  return shares;
}

void CardModeConfig::changed() { energyRefillTime = std::clamp(energyRefillTime, 0.0, 10'080.0); }
