#pragma once

class AuctionDashboardScreen;
class MatchSelectionScreen;
class TournamentSelectionScreen;
class TournamentTeamScreen;

/// Switches between the screens of the tournaments. There are none yet.
class TournamentUIHandler {
 public:
  static inline TournamentUIHandler* instance = nullptr;

  /// `remember`: the way back leads to the screen that shows now.
  template <class Screen>
  void Show(bool /*remember*/) {}
  void OnBack() {}
};
