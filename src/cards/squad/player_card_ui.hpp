#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "teams/card.hpp"

/// A card as a tile: in the squad, out of a bag, or in an opponent's eleven. Whoever creates it connects its buttons,
/// and makes the card itself interactable if it can be pressed.
class PlayerCardUI : public engine::Component {
 public:
  engine::ui::Button& button = dynamic_cast<engine::ui::Button&>(object);
  /// Adds the cricketer to an eleven or removes him. Hidden where there is no eleven to change.
  engine::ui::Button& addRemove = widget<engine::ui::Button>("addRemove");
  engine::ui::Widget& captainMark = widget<engine::ui::Widget>("captainMark");
  /// The number of copies for the next upgrade. Hidden on another player's card.
  engine::ui::Widget& copies = widget<engine::ui::Widget>("copies");

  const Card& card() const { return _card; }
  void RefreshCard(const Card& card);
  void ChangeCardAddRemoveImage(bool isInPlayingXI);

  // The first steps of a new player: a card that he may press bounces, and `ftue_Image` covers the others.
  void EnabelAnimator();
  void DisableAnimator();
  engine::ui::Widget& ftue_Image = widget<engine::ui::Widget>("ftueImage");

 private:
  using Text = engine::ui::Text;
  using Image = engine::ui::Image;

  Card _card;
  Image& _playerImage = widget<Image>("playerImage");
  Image& playerRole = widget<Image>("playerRole");
  Text& _playerName = widget<Text>("playerName");
  Text& _playerLevel = widget<Text>("playerLevel");
  Text& playerCards = widget<Text>("playerCards");
  Image& _slider = widget<Image>("slider");
  engine::ui::Widget& glint = widget<engine::ui::Widget>("glint");
  engine::ui::Widget& _upgradecard = widget<engine::ui::Widget>("upgradeCard");
};

/// A gleam that moves over a golden card now and then.
class CardGlint : public engine::Component {
  void update() override;

  engine::ui::Widget& light = widget<engine::ui::Widget>("light");
};
