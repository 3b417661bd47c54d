#include "cards/workbench/pvp_popup_screen_player_card_details.hpp"

#include <array>

#include "cards/workbench/player_data_for_cards.hpp"

ENGINE_COMPONENT(PVPPopupScreenPlayerCardDetails, ACTIONS(UpdateCard, closeDetails))

void PVPPopupScreenPlayerCardDetails::ShowPlayerPopUpCard(const PlayerDataForCards& card) {
  const std::array now{card.batAccuracy, card.batPower, card.ballAccuracy, card.ballSpeed};
  std::array gained{0, 0, 0, 0};
  if (const UpgradeCards* next = UpgradeCards::from(card.PlayerLevel)) {
    gained = {next->BatSkillsAccuracy, next->BatSkillsPower, next->BallSkillsAccuracy, next->BallSkillsSpeed};
    upgradeCost.text = std::to_string(next->levelvalues);
  }
  upgradeCurrency.sprite = "icon/card";
  show(card.card(), now, gained);
}
