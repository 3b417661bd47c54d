#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// A place on the leaderboard of the card mode.
class PvpLeaderBoardProfile : public engine::Component {
 public:
  void show(std::string_view place, std::string_view name, int stars);
  void clear();
  /// The first three have one, in place of their number or beside it.
  void RankShield(int place, bool withNumber = false);
  void markAsOwn() { dynamic_cast<engine::ui::Widget&>(object).setStyle("rowRed"); }

 private:
  engine::ui::Text& rank = widget<engine::ui::Text>("rank");
  engine::ui::Text& playerName = widget<engine::ui::Text>("playerName");
  engine::ui::Text& noOfStars = widget<engine::ui::Text>("noOfStars");
  engine::ui::Image& shieldImage = widget<engine::ui::Image>("shieldImage");
};
