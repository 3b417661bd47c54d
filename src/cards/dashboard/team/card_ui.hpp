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
  Widget& selectionGlow = widget<Widget>("selectionGlow");
  /// Flashes on a card that has just been swapped.
  Widget& blow = widget<Widget>("blow");

  const std::string& keyName() const { return keyName_; }
  /// `keyname` is empty for a free place.
  void show(std::string_view keyname, bool isCaptain);
  /// Shows the cricketer's number in an order. "-" greys out the card of somebody who has no part in it.
  void showOrder(std::string_view number);
  void highLight(bool isChosen);

 private:
  void wake() override;

  Widget& highLighter = widget<Widget>("highLighter");
  Button& plusImage = widget<Button>("plusImage");
  Text& playerOrderCount = widget<Text>("playerOrderCount");
  std::string keyName_;
};
