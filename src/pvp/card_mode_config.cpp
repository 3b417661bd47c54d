#include "pvp/card_mode_config.hpp"

#include <algorithm>

CONFIG(CardModeConfig)

void CardModeConfig::changed() { energyRefillTime = std::clamp(energyRefillTime, 0.0, 10'080.0); }
