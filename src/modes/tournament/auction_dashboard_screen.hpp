#pragma once

#include "engine/ui/controls.hpp"
#include "modes/tournament/tournament_ui_handler.hpp"

/// The screen between an auction and its league: shows what can be won, and how the player's side stands in a league
/// that has begun.
class AuctionDashboardScreen : public TournamentScreen {
 public:
  void Initialize() override;
  void goBack() override { TournamentUIHandler::leave(); }
  void SetupAuctionButton();
  void restart();

 private:
  Text& description = widget<Text>("description");
  Text& winningAmt = widget<Text>("winningAmt");
  Button& playButton = widget<Button>("next");
};
