#pragma once

#include "pvp/squad/card_details.hpp"

struct PlayerDataForCards;

/// The details of a card of the builder on files, whose upgrades cost copies alone.
class PVPPopupScreenPlayerCardDetails : public CardDetails {
 public:
  engine::Event<> upgradeAsked;

  void ShowPlayerPopUpCard(const PlayerDataForCards& card);
  void UpdateCard() { upgradeAsked.raise(); }

 private:
  engine::ui::Image& upgradeCurrency = widget<engine::ui::Image>("upgradeCurrency");
};
