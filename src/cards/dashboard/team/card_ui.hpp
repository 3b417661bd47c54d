#pragma once

#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/event.hpp"
#include "engine/ui/controls.hpp"

/// One place of the team builder. It shows a cricketer's card, or that the place is free.
class CardUI : public engine::Component {
 public:
  engine::Event<> pressed;
  /// Glows on the cards that can be swapped with the chosen one.
  engine::ui::Widget& selectionGlow = widget<engine::ui::Widget>("selectionGlow");
  /// Flashes on a card that has just been swapped.
  engine::ui::Widget& blow = widget<engine::ui::Widget>("blow");

  const std::string& keyName() const { return keyName_; }
  /// `keyname` is empty for a free place.
  void show(std::string_view keyname, bool isCaptain);
  /// Shows the cricketer's number in an order. "-" greys out the card of somebody who has no part in it.
  void showOrder(std::string_view number);
  void highLight(bool isChosen);

 private:
  void wake() override;

  engine::ui::Widget& highLighter = widget<engine::ui::Widget>("highLighter");
  engine::ui::Button& plusImage = widget<engine::ui::Button>("plusImage");
  engine::ui::Text& playerOrderCount = widget<engine::ui::Text>("playerOrderCount");
  std::string keyName_;
};
