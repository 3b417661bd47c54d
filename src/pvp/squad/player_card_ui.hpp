#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "pvp/card.hpp"

/// A card as a tile, wherever one shows: in the squad, out of a bag, in an opponent's eleven. Whoever makes it joins
/// its buttons, and says that the card itself can be pressed.
class PlayerCardUI : public engine::Component {
 public:
  engine::ui::Button& button = dynamic_cast<engine::ui::Button&>(object);
  /// Takes the man into an eleven, or out of it. Hidden where there is none to change.
  engine::ui::Button& addRemove = widget<engine::ui::Button>("addRemove");
  engine::ui::Widget& captainMark = widget<engine::ui::Widget>("captainMark");
  /// How many he has for the next upgrade. Hidden where the card is another player's.
  engine::ui::Widget& copies = widget<engine::ui::Widget>("copies");

  const Card& card() const { return _card; }
  void RefreshCard(const Card& card);
  void ChangeCardAddRemoveImage(bool isInPlayingXI);

  // For a newcomer: what he may press bounces, and a veil keeps him from the rest.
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

/// Light that wanders over a gold card now and then.
class CardGlint : public engine::Component {
  void update() override;

  engine::ui::Widget& light = widget<engine::ui::Widget>("light");
};
