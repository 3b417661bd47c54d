#pragma once

#include "economy/economy_data.hpp"

/// What the game comes with: everything that can be played without a server.
EconomyData builtInEconomy();
/// What the local server hands out: the same with calendar, bags, energy, realtime fees, leagues and all tournaments.
EconomyData serversEconomy();
/// Under which a record of a movement of money was made: it stays worth what it was worth then. `inForce` also stands
/// in for one that nobody here knows.
const EconomyData& economyOf(const engine::json::Value& record, const EconomyData& inForce);
