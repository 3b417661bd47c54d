#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// One row of a leaderboard.
class ScrollItem : public engine::Component {
 public:
  void OnRemoveMe() { object.destroy(); }

  Image& shield = widget<Image>("shield");
  Text& indexText = widget<Text>("indexText");
  Text& userNameText = widget<Text>("userNameText");
  Text& scoreValueText = widget<Text>("scoreValueText");
};

/// A leaderboard: rows in `scrollContent`, and the player's own line.
class DynamicScrollView : public engine::Single<DynamicScrollView> {
 public:
  /// Adds a row. Places 1 to 3 have a medal.
  void AddNewElement(int place, std::string_view userName, std::string_view scoreValue);
  void ClearOldElement();

  Text& yourName = widget<Text>("yourName");
  Text& yourScore = widget<Text>("yourScore");
  Text& youRank = widget<Text>("youRank");

 private:
  Widget& scrollContent = widget<Widget>("scrollContent");
};
