#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// The panel in a card match's opening that shows the two players against each other.
class CardRivals : public engine::Component {
 private:
  void enable() override;

  Widget& pvpMatchVsScreen = widget<Widget>("pvpMatchVsScreen");
  Text& userName = widget<Text>("userName");
  Text& userStarText = widget<Text>("userStarText");
  Text& userSkillPoints = widget<Text>("userSkillPoints");
  Text& opponentName = widget<Text>("opponentName");
  Text& opponentStarText = widget<Text>("opponentStarText");
  Text& opponentSkillPoints = widget<Text>("opponentSkillPoints");
};
