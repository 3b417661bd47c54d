#pragma once

#include "cards/squad/card_details.hpp"

struct PlayerDataForCards;

/// The details of a card in the developers' card builder, where an upgrade takes only copies and no coins.
class PVPPopupScreenPlayerCardDetails : public CardDetails {
 public:
  engine::Event<> upgradeAsked;

  void ShowPlayerPopUpCard(const PlayerDataForCards& card);
  void UpdateCard() { upgradeAsked.raise(); }

 private:
  Image& upgradeCurrency = widget<Image>("upgradeCurrency");
};
