#pragma once

#include "engine/global.hpp"

/// Remembers, across the change of scene, that the auction is over.
class AuctionComplete {
 public:
  static inline engine::Global<AuctionComplete> instance;

  /// The main menu opens the auction league as soon as it is loaded.
  bool _goToTournamentDirect = false;
};
