#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"

class AuctionDashboardScreen;
class MatchSelectionScreen;
class TournamentSelectionScreen;
class TournamentTeamScreen;

/// One of the tournaments' screens.
class TournamentScreen : public engine::Component {
 public:
  /// Fills it, each time that it comes up.
  virtual void Initialize() = 0;
  void Show() { object.show(); }
  void Hide() { object.hide(); }
  virtual void goBack() = 0;
};

/// Switches between the screens of the tournaments, and knows the way back.
class TournamentUIHandler : public engine::Single<TournamentUIHandler> {
 public:
  /// `remember`: the way back leads to the screen that shows now.
  void Show(TournamentScreen& screen, bool remember);
  template <class Screen>
  void Show(bool remember);
  void ShowLast();
  /// For the back button of every screen, and the back key.
  void OnBack();
  /// To the main menu.
  static void leave();

 private:
  engine::Ref<TournamentScreen> currentScreen;
  std::vector<TournamentScreen*> history;
};
