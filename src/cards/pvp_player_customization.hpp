#pragma once

#include <vector>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

class PvPSquadPlayer;

/// The screen before a match with cards: both squads, and what a win brings.
class PvpPlayerCustomization : public engine::Single<PvpPlayerCustomization> {
 public:
  static inline engine::Ref<PvpPlayerCustomization>& pc = instance;

  /// True if the match was started from the summary of the last one.
  bool isPvpPlayAgain = false;

  void pvpshowSquadScreen();
  void next();
  /// Leaves for the card mode's home. Since that gives up the match, it asks first.
  void backOfTeamsToDashBoardScreen();

 private:
  void forfeit();

  std::vector<PvPSquadPlayer*> rows(const char* side) const;

  Text& yourteamName = widget<Text>("yourteamName");
  Text& oppoTeamName = widget<Text>("oppoTeamName");
  Text& yourTeamStars = widget<Text>("yourTeamStars");
  Text& oppoTeamStars = widget<Text>("oppoTeamStars");
  Image& yourTeamProfileImage = widget<Image>("yourTeamProfileImage");
  Image& oppoProfileImage = widget<Image>("oppoProfileImage");
  Text& coinsReward = widget<Text>("coinsReward");
  Text& starsReward = widget<Text>("starsReward");
};
