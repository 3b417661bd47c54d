#pragma once

/// Remembers, across the change of scene, that the auction is over.
class AuctionComplete {
 public:
  static AuctionComplete* instance;

  /// The main menu opens the auction league as soon as it is loaded.
  bool _goToTournamentDirect = false;
};
inline AuctionComplete* AuctionComplete::instance = new AuctionComplete;
