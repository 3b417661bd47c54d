#pragma once

#include "economy/economy_data.hpp"

/// What the game comes with: everything that can be played without a server.
EconomyData builtInEconomy();
/// What the local server hands out: the same with calendar, bags, energy, realtime fees, leagues and all tournaments.
EconomyData serversEconomy();
