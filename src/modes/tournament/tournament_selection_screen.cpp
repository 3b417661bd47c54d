#include "modes/tournament/tournament_selection_screen.hpp"

#include "engine/log.hpp"
#include "engine/scene.hpp"
#include "modes/tournament/tournament_button_item.hpp"
#include "modes/tournament/tournament_handler.hpp"
#include "modes/tournament/tournament_info_screen.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(TournamentSelectionScreen)

void TournamentSelectionScreen::wake() {
  internationalBtn.component<TabButton>().OnClickTab = [this](auto&) { SetupLeagueButtons(true); };
  domesticBtn.component<TabButton>().OnClickTab = [this](auto&) { SetupLeagueButtons(false); };
}

void TournamentSelectionScreen::Initialize() {
  SetupLeagueButtons(TournamentHandler::instance->internationalTabSelected);
}

void TournamentSelectionScreen::SetupLeagueButtons(bool international) {
  TournamentHandler& tournaments = *TournamentHandler::instance;
  tournaments.internationalTabSelected = international;
  tabs.component<TabGroup>().OnTabSelected((international ? internationalBtn : domesticBtn).component<TabButton>());
  destroyChildren(leagueButtonsContent);
  leagueButtonsContent.setPosition(0);
  for (const TournamentConfig& config : tournaments.allTournamentsConfig) {
    if (config.leagueType != (international ? "International" : "Domestic")) continue;
    if (!TournamentButtonItem::canBeHad(config)) {
      engine::logWarning(config.name + " has no card: the economy has no price for it");
      continue;
    }
    auto& card = engine::build("tournament_card", leagueButtonsContent).component<TournamentButtonItem>();
    card.SetupButton(config);
    if (card.button.selected) leagueButtonsContent.scrollTo(card.button);
    card.button.pressed.join(card, [&card] {
      TournamentUIHandler::instance->object.getBelow<TournamentInfoScreen>()->OnClickTournamentInfo(card);
    });
  }
}
