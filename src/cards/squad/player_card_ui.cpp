#include "cards/squad/player_card_ui.hpp"

#include <algorithm>
#include <cmath>

#include "cards/pvp_manager.hpp"
#include "engine/time.hpp"
#include "engine/ui/tween.hpp"
#include "teams/player_role_sprite_util.hpp"

ENGINE_COMPONENT(PlayerCardUI)
ENGINE_COMPONENT(CardGlint)

void PlayerCardUI::RefreshCard(const Card& card) {
  _card = card;
  PvPManager::SetPlayerCountryCard(_playerImage, card.cardType, card.keyname);
  glint.setShown(card.isGold());
  playerRole.sprite = PlayerRoleSpriteUtil::getSprite(PvPManager::GetCurrentPlayerType(card.keyname));
  _playerName.text = PvPManager::GetCurrentPlayerShortName(card.keyname);
  _playerLevel.text = "LEVEL " + std::to_string(card.level);
  const int needed = card.copiesForUpgrade();
  playerCards.text = card.isAtTopLevel() ? "MAX" : std::to_string(card.noOfCards) + "/" + std::to_string(needed);
  _slider.fill = needed > 0 ? std::min(1.0f, static_cast<float>(card.noOfCards) / static_cast<float>(needed)) : 1;
  _upgradecard.setShown(card.hasCopiesForUpgrade());
}

void PlayerCardUI::ChangeCardAddRemoveImage(bool isInPlayingXI) {
  addRemove.icon = isInPlayingXI ? "icon/minus" : "icon/plus";
  addRemove.text = isInPlayingXI ? "Remove" : "Add";
  addRemove.showsText = false;
  addRemove.setStyle(isInPlayingXI ? "minus" : "plus");
  addRemove.show();
}

void PlayerCardUI::EnabelAnimator() { engine::ui::play(addRemove, "BallBounce"); }
void PlayerCardUI::DisableAnimator() { engine::ui::endMovement(addRemove); }

void CardGlint::update() {
  constexpr double kEvery = 3.5;  // seconds
  constexpr float kSpeed = 260;   // design units per second
  const auto passed = static_cast<float>(std::fmod(engine::time::real(), kEvery));
  light.offset.x = passed * kSpeed - light.size.x;
}
