#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class ObjectiveStatusController;
class Team;

/// What all panels of a level show: the sides, the score, the overs left and the objectives.
class LevelStanding : public engine::Component {
 protected:
  void showSides(const Team& yours, const Team& theirs);
  /// Shows sides, score, overs and objectives of the match as it stands now.
  void showMatch();
  ObjectiveStatusController& objectives() const;

  engine::ui::Image& yourCountry = widget<engine::ui::Image>("yourCountry");
  engine::ui::Image& opponentCountry = widget<engine::ui::Image>("opponentCountry");
  engine::ui::Text& yourCountryName = widget<engine::ui::Text>("yourCountryName");
  engine::ui::Text& opponentCountryName = widget<engine::ui::Text>("opponentCountryName");
  engine::ui::Text& currentScore = widget<engine::ui::Text>("currentScore");
  engine::ui::Text& overRemaining = widget<engine::ui::Text>("overRemaining");
};
