#pragma once

#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/event.hpp"
#include "engine/ui/controls.hpp"

/// A place of the team builder: a man's card, or room for one.
class CardUI : public engine::Component {
 public:
  engine::Event<> pressed;
  /// The first of two that are to swap.
  engine::ui::Widget& highLighter = widget<engine::ui::Widget>("highLighter");
  /// He could be the other.
  engine::ui::Widget& selectionGlow = widget<engine::ui::Widget>("selectionGlow");
  /// He has just been swapped.
  engine::ui::Widget& blow = widget<engine::ui::Widget>("blow");

  const std::string& keyName() const { return keyName_; }
  /// "" for a place that is free.
  void show(std::string_view keyname, bool isCaptain);
  /// Where he stands in an order; "-" makes him a ghost, who has no part in it.
  void showOrder(std::string_view number);

 private:
  void wake() override;

  engine::ui::Button& plusImage = widget<engine::ui::Button>("plusImage");
  engine::ui::Text& playerOrderCount = widget<engine::ui::Text>("playerOrderCount");
  std::string keyName_;
};
