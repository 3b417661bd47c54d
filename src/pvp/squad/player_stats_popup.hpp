#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/event.hpp"
#include "engine/ui/controls.hpp"
#include "pvp/squad/player_card_ui.hpp"

struct CardUpgradeInfo;

/// What the man on a card can do, and the upgrade of the card.
class PlayerStatsPopUp : public engine::Component {
 public:
  /// The player has read of it.
  engine::Event<> upgraded;
  /// The screen around it is to hide it.
  engine::Event<> closed;

  void ShowPopupScreen(const Card& card);
  void UpdateCard();
  void closeDetails() { closed.raise(); }

 private:
  void checkInternet();
  void UpgradedApi();
  void takeUpgrade(const CardUpgradeInfo& upgrade);
  void tellOfFailure();

  const Card& card() const { return tile().card(); }
  PlayerCardUI& tile() const { return *object.getBelow<PlayerCardUI>(); }

  engine::ui::Text& playerName = widget<engine::ui::Text>("fullName");
  engine::ui::Text& playerType = widget<engine::ui::Text>("playerType");
  // A row for each figure.
  std::vector<engine::ui::Text*> figures = widgets<engine::ui::Text>("figure");
  std::vector<engine::ui::Text*> gains = widgets<engine::ui::Text>("gain");
  engine::ui::Text& hint = widget<engine::ui::Text>("hint");
  engine::ui::Button& upgradeButton = widget<engine::ui::Button>("upgradeButton");
  engine::ui::Text& upgradeCost = widget<engine::ui::Text>("upgradeCost");
};
