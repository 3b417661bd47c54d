#pragma once

#include "engine/ui/lists.hpp"
#include "modes/tournament/tournament_ui_handler.hpp"
#include "shell/widgets/tabs.hpp"

/// The tournaments on offer, a card for each.
class TournamentSelectionScreen : public TournamentScreen {
 public:
  void Initialize() override;
  void goBack() override { TournamentUIHandler::leave(); }
  /// Shows the cards of one tab: tournaments of nations, or of clubs.
  void SetupLeagueButtons(bool international);

 private:
  void wake() override;

  engine::Object& tabs = anchor("tabs");
  engine::Object& internationalBtn = anchor("international");
  engine::Object& domesticBtn = anchor("domestic");
  Scroll& leagueButtonsContent = widget<Scroll>("cards");
};
