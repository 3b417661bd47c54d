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
  using Text = engine::ui::Text;

  Text& matchNumber = widget<Text>("matchNumber");
  Text& matchType = widget<Text>("matchType");
  Text& teamA = widget<Text>("teamA");
  Text& teamB = widget<Text>("teamB");
  engine::ui::Image& teamASprite = widget<engine::ui::Image>("flagA");
  engine::ui::Image& teamBSprite = widget<engine::ui::Image>("flagB");
  Text& teamWon = widget<Text>("teamWon");
  engine::ui::Widget& locked = widget<engine::ui::Widget>("locked");
  engine::ui::Button& playButton = widget<engine::ui::Button>("playButton");
};
