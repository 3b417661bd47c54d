#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "modes/tournament/formats/tournament_records.hpp"

/// One fixture in a tournament's list. The user's next match can be started from it.
class MatchDataUI : public engine::Component {
 public:
  void ShowItem(const Kova::Tournament::TournamentSingleMatchData& match);
  void OnPlay();

 private:
  Text& matchNumber = widget<Text>("matchNumber");
  Text& matchType = widget<Text>("matchType");
  Text& teamA = widget<Text>("teamA");
  Text& teamB = widget<Text>("teamB");
  Image& teamASprite = widget<Image>("flagA");
  Image& teamBSprite = widget<Image>("flagB");
  Text& teamWon = widget<Text>("teamWon");
  Widget& locked = widget<Widget>("locked");
  Button& playButton = widget<Button>("playButton");
};
