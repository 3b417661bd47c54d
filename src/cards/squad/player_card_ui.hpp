#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "teams/card.hpp"

/// A card as a tile: in the squad, out of a bag, or in an opponent's eleven. Whoever creates it connects its buttons,
/// and makes the card itself interactable if it can be pressed.
class PlayerCardUI : public engine::Component {
 public:
  Button& button = dynamic_cast<Button&>(object);
  /// Adds the cricketer to an eleven or removes him. Hidden where there is no eleven to change.
  Button& addRemove = widget<Button>("addRemove");
  Widget& captainMark = widget<Widget>("captainMark");
  /// The number of copies for the next upgrade. Hidden on another player's card.
  Widget& copies = widget<Widget>("copies");

  const Card& card() const { return _card; }
  void RefreshCard(const Card& card);
  void ChangeCardAddRemoveImage(bool isInPlayingXI);

  // The first steps of a new player: a card that he may press bounces, and `ftue_Image` covers the others.
  void EnabelAnimator();
  void DisableAnimator();
  Widget& ftue_Image = widget<Widget>("ftueImage");

 private:
  Card _card;
  Image& _playerImage = widget<Image>("playerImage");
  Image& playerRole = widget<Image>("playerRole");
  Text& _playerName = widget<Text>("playerName");
  Text& _playerLevel = widget<Text>("playerLevel");
  Text& playerCards = widget<Text>("playerCards");
  Image& _slider = widget<Image>("slider");
  Widget& glint = widget<Widget>("glint");
  Widget& _upgradecard = widget<Widget>("upgradeCard");
};

/// A gleam that moves over a golden card now and then.
class CardGlint : public engine::Component {
  void update() override;

  Widget& light = widget<Widget>("light");
};
