#pragma once

#include "engine/ui/controls.hpp"
#include "modes/tournament/tournament_ui_handler.hpp"

/// Leads from an auction into its league.
class AuctionDashboardScreen : public TournamentScreen {
 public:
  void Initialize() override;
  void goBack() override;
  void SetupAuctionButton();
  void restart();

 private:
  engine::ui::Text& description = widget<engine::ui::Text>("description");
  engine::ui::Text& winningAmt = widget<engine::ui::Text>("winningAmt");
  engine::ui::Button& playButton = widget<engine::ui::Button>("next");
};
