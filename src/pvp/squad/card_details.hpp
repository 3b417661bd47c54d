#pragma once

#include <span>
#include <vector>

#include "engine/component.hpp"
#include "engine/event.hpp"
#include "engine/ui/controls.hpp"
#include "pvp/squad/player_card_ui.hpp"

/// The template `card_details`: the man on a card, what he can do, and what the card needs to rise.
class CardDetails : public engine::Component {
 public:
  /// The screen around it is to hide it.
  engine::Event<> closed;

  void closeDetails() { closed.raise(); }
  /// Offers its upgrade, or says why it cannot rise.
  void CheckCardUpgrade(const Card& shown);
  /// What the next level adds, in the order of the rows.
  void ShowCardUpgradableValue(std::span<const int> gained);

 protected:
  /// Both in the order of the rows; those without a figure are hidden.
  void show(const Card& shown, std::span<const int> now, std::span<const int> gained);

  const Card& card() const { return tile().card(); }

  engine::ui::Text& upgradeCost = widget<engine::ui::Text>("upgradeCost");
  /// Why it cannot rise.
  engine::ui::Text& hint = widget<engine::ui::Text>("hint");
  engine::ui::Button& upgradeButton = widget<engine::ui::Button>("upgradeButton");

 private:
  PlayerCardUI& tile() const { return *object.getBelow<PlayerCardUI>(); }

  engine::ui::Text& playerName = widget<engine::ui::Text>("fullName");
  engine::ui::Text& playerType = widget<engine::ui::Text>("playerType");
  engine::ui::Text& currentLevelNo = widget<engine::ui::Text>("currentLevelNo");
  engine::ui::Image& levelBar = widget<engine::ui::Image>("levelBar");
  // A row for each figure.
  std::vector<engine::ui::Text*> figures = widgets<engine::ui::Text>("figure");
  std::vector<engine::ui::Text*> gains = widgets<engine::ui::Text>("gain");
};
