#pragma once

#include <span>
#include <vector>

#include "cards/squad/player_card_ui.hpp"
#include "engine/component.hpp"
#include "engine/event.hpp"
#include "engine/ui/controls.hpp"

/// The details of a card: the cricketer, his abilities, and what the next upgrade takes. Built from the template
/// `card_details`.
class CardDetails : public engine::Component {
 public:
  /// Raised when the screen around the details is to hide them.
  engine::Event<> closed;

  void closeDetails() { closed.raise(); }
  /// Shows the button that upgrades the card, or tells why it cannot be upgraded.
  void CheckCardUpgrade(const Card& shown);
  /// Shows what the next level adds to each figure, in the order of the rows.
  void ShowCardUpgradableValue(std::span<const int> gained);

 protected:
  /// `now` and `gained` have one entry for each row. Rows without an entry are hidden.
  void show(const Card& shown, std::span<const int> now, std::span<const int> gained);

  const Card& card() const { return tile().card(); }

  Text& upgradeCost = widget<Text>("upgradeCost");
  /// Tells why the card cannot be upgraded.
  Text& hint = widget<Text>("hint");
  Button& upgradeButton = widget<Button>("upgradeButton");

 private:
  PlayerCardUI& tile() const { return *object.getBelow<PlayerCardUI>(); }

  Text& playerName = widget<Text>("fullName");
  Text& playerType = widget<Text>("playerType");
  Text& currentLevelNo = widget<Text>("currentLevelNo");
  Image& levelBar = widget<Image>("levelBar");
  // One for each row.
  std::vector<Text*> figures = widgets<Text>("figure");
  std::vector<Text*> gains = widgets<Text>("gain");
};
