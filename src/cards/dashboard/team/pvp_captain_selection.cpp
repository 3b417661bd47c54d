#include "cards/dashboard/team/pvp_captain_selection.hpp"

#include "cards/dashboard/team/card_ui.hpp"
#include "core/game_utility.hpp"

ENGINE_COMPONENT(PvPCaptainSelection)

void PvPCaptainSelection::start() {
  for (CardUI* card : object.allBelow<CardUI>())
    card->pressed.join(*this, [this, card] {
      GameUtility::playButtonSound();
      UpdateCaptainCard(card->keyName());
    });
}

void PvPCaptainSelection::show(TeamDraft& draft) {
  draft_ = &draft;
  InitSelectedPlayerCard();
}

void PvPCaptainSelection::UpdateCaptainCard(const std::string& playerName) {
  draft_->captain = playerName;
  InitSelectedPlayerCard();
}

void PvPCaptainSelection::InitSelectedPlayerCard() {
  const auto places = object.allBelow<CardUI>();
  for (std::size_t i = 0; i < places.size() && i < draft_->team.size(); ++i) {
    const bool isCaptain = draft_->team[i] == draft_->captain;
    places[i]->show(draft_->team[i], isCaptain);
    places[i]->highLight(isCaptain);
  }
}
