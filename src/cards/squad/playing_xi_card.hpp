#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class Card;

/// One place in the eleven that the player is putting together.
class PlayingXICard : public engine::Component {
 public:
  /// Selects the place, to make its cricketer the captain or to swap him.
  Button& button = dynamic_cast<Button&>(object);
  Button& removeButton = widget<Button>("removeButton");
  Text& number = widget<Text>("number");

  /// `card` is null for a free place.
  void SetOrRefreshPlayingXICard(const Card* card, bool isCaptain, bool isSelected);
  void EnableRemoveButtonInteraction();
  void DisableRemoveButtonInteraction();

  /// For the first steps of a new player. An open place bounces and can be pressed, the others are covered.
  void setOpen(bool open);
  /// Keeps a place that was chosen in the first steps from being pressed again.
  void hold();
  /// Ends both `setOpen` and `hold`.
  void StopBouncing();

 private:
  Widget& details = widget<Widget>("details");
  Image& cardImage = widget<Image>("cardImage");
  Image& playerRole = widget<Image>("playerRole");
  Text& playerName = widget<Text>("playerName");
  Text& playerLevel = widget<Text>("playerLevel");
  Widget& ftue_Image = widget<Widget>("ftueImage");
  Widget& captainImage = widget<Widget>("captainImage");
};
