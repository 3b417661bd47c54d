#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class Card;

/// A place in the eleven that is being put together, from the first to bat to the last.
class PlayingXICard : public engine::Component {
 public:
  /// Chooses it, for a captain or a swap.
  engine::ui::Button& button = dynamic_cast<engine::ui::Button&>(object);
  engine::ui::Button& removeButton = widget<engine::ui::Button>("removeButton");
  engine::ui::Text& number = widget<engine::ui::Text>("number");

  /// Null for a place that is free.
  void SetOrRefreshPlayingXICard(const Card* card, bool isCaptain, bool isSelected);
  void EnableRemoveButtonInteraction();
  void DisableRemoveButtonInteraction();

  /// For a newcomer: he may press it, and it bounces, or a veil keeps him from it.
  void setOpen(bool open);
  /// He has chosen it, and stays with that.
  void hold();
  /// Neither.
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
