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
  void markAsOwn() { dynamic_cast<Widget&>(object).setStyle("rowRed"); }

 private:
  Text& rank = widget<Text>("rank");
  Text& playerName = widget<Text>("playerName");
  Text& noOfStars = widget<Text>("noOfStars");
  Image& shieldImage = widget<Image>("shieldImage");
};
