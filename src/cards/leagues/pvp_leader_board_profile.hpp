#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// One row of the card mode's leaderboard.
class PvpLeaderBoardProfile : public engine::Component {
 public:
  void show(std::string_view place, std::string_view name, int stars);
  void clear();
  /// Shows the shield of the first three places, instead of the place's number or, with `withNumber`, beside it.
  void RankShield(int place, bool withNumber = false);
  void markAsOwn() { dynamic_cast<engine::ui::Widget&>(object).setStyle("rowRed"); }

 private:
  engine::ui::Text& rank = widget<engine::ui::Text>("rank");
  engine::ui::Text& playerName = widget<engine::ui::Text>("playerName");
  engine::ui::Text& noOfStars = widget<engine::ui::Text>("noOfStars");
  engine::ui::Image& shieldImage = widget<engine::ui::Image>("shieldImage");
};
