#include "hud/card_badge.hpp"

#include "fielding/player.hpp"
#include "presentation/ground/load_game_scenes.hpp"
#include "pvp/pvp_manager.hpp"

void showCardBadge(const Player& player, engine::ui::Widget& background, engine::ui::Image& cardType,
                   engine::ui::Text& level) {
  background.setShown(PvPManager::instance->isUserPlayingPvPMode && player.playerCard);
  if (!background.isShown()) return;
  const Card& card = *player.playerCard;
  level.text = "L" + std::to_string(card.currentLevel);
  if (card.cardType == "common") {
    background.colour = engine::ui::rgba(133, 133, 133, 90);
    cardType.sprite = LoadGameScenes::instance->commonCard;
  } else if (card.cardType == "gold") {
    background.colour = engine::ui::rgba(234, 230, 62, 120);
    cardType.sprite = LoadGameScenes::instance->goldCard;
  }
}
