#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// One row of a leaderboard.
class ScrollItem : public engine::Component {
 public:
  void OnRemoveMe() { object.destroy(); }

  engine::ui::Image& shield = widget<engine::ui::Image>("shield");
  engine::ui::Text& indexText = widget<engine::ui::Text>("indexText");
  engine::ui::Text& userNameText = widget<engine::ui::Text>("userNameText");
  engine::ui::Text& scoreValueText = widget<engine::ui::Text>("scoreValueText");
};

/// A leaderboard: rows in `scrollContent`, and the player's own line.
class DynamicScrollView : public engine::Single<DynamicScrollView> {
 public:
  /// Adds a row. Places 1 to 3 have a medal.
  void AddNewElement(int place, std::string_view userName, std::string_view scoreValue);
  void ClearOldElement();

  engine::ui::Text& yourName = widget<engine::ui::Text>("yourName");
  engine::ui::Text& yourScore = widget<engine::ui::Text>("yourScore");
  engine::ui::Text& youRank = widget<engine::ui::Text>("youRank");

 private:
  engine::ui::Widget& scrollContent = widget<engine::ui::Widget>("scrollContent");
};
