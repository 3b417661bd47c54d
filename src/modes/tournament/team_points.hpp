#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"
#include "modes/tournament/formats/tournament_records.hpp"

/// One side's row in a tournament's table.
class TeamPoints : public engine::Component {
 public:
  /// `goesOn`: the side's rank is good enough for the knock-out stage. `isOwn`: it is the user's side.
  void ShowItem(const Kova::Tournament::PointsTableSingleData& side, bool goesOn, bool isOwn);

 private:
  Text& teamRank = widget<Text>("teamRank");
  Image& TeamFlag = widget<Image>("TeamFlag");
  Text& teamName = widget<Text>("teamName");
  Text& matchesPlayed = widget<Text>("matchesPlayed");
  Text& matchesWon = widget<Text>("matchesWon");
  Text& matchesLost = widget<Text>("matchesLost");
  Text& matchesTied = widget<Text>("matchesTied");
  Text& netRunRate = widget<Text>("netRunRate");
  Text& teamPoints = widget<Text>("teamPoints");
  Widget& through = widget<Widget>("through");
};
