#pragma once

#include <string>

/// What the core asks of all that lies above it, apart from the match. The answers stand in shell/game_facts.cpp.
struct GameFacts {
  /// Of the prices in force.
  static std::string economyVersion();
  /// Tickets that a new player can hold.
  static int baseTicketSlots();
  /// Whether this player has earned or spent what no server knows yet.
  static bool hasUnsentTransactions(const std::string& transactionFile);
  /// The user has changed a side since the menu opened.
  static bool isTeamEdited();
};
