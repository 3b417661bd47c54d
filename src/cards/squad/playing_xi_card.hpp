#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class Card;

/// One place in the eleven that the player is putting together.
class PlayingXICard : public engine::Component {
 public:
  /// Selects the place, to make its cricketer the captain or to swap him.
  engine::ui::Button& button = dynamic_cast<engine::ui::Button&>(object);
  engine::ui::Button& removeButton = widget<engine::ui::Button>("removeButton");
  engine::ui::Text& number = widget<engine::ui::Text>("number");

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
  engine::ui::Widget& details = widget<engine::ui::Widget>("details");
  engine::ui::Image& cardImage = widget<engine::ui::Image>("cardImage");
  engine::ui::Image& playerRole = widget<engine::ui::Image>("playerRole");
  engine::ui::Text& playerName = widget<engine::ui::Text>("playerName");
  engine::ui::Text& playerLevel = widget<engine::ui::Text>("playerLevel");
  engine::ui::Widget& ftue_Image = widget<engine::ui::Widget>("ftueImage");
  engine::ui::Widget& captainImage = widget<engine::ui::Widget>("captainImage");
};
