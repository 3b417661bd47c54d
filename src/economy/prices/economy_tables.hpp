#pragma once

#include "economy/prices/economy_data.hpp"

/// The built-in economy, for everything that can be played without a server.
EconomyData builtInEconomy();
/// The economy of the server inside the game: the built-in one with calendar, bags, energy, realtime fees, leagues and
/// all tournaments.
EconomyData serversEconomy();
/// The economy under which a transaction record was made: the record keeps the value that it had then. Returns
/// `inForce` where that version is unknown.
const EconomyData& economyOf(const engine::json::Value& record, const EconomyData& inForce);
