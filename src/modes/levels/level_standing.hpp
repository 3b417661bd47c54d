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

  Image& yourCountry = widget<Image>("yourCountry");
  Image& opponentCountry = widget<Image>("opponentCountry");
  Text& yourCountryName = widget<Text>("yourCountryName");
  Text& opponentCountryName = widget<Text>("opponentCountryName");
  Text& currentScore = widget<Text>("currentScore");
  Text& overRemaining = widget<Text>("overRemaining");
};
