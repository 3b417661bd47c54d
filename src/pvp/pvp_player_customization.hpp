#pragma once

#include <vector>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

class PvPSquadPlayer;

/// Both squads before a match with cards, and what a win brings.
class PvpPlayerCustomization : public engine::Single<PvpPlayerCustomization> {
 public:
  static inline engine::Ref<PvpPlayerCustomization>& pc = instance;

  /// The next match follows from the summary of the last one.
  bool isPvpPlayAgain = false;

  void pvpshowSquadScreen();
  void next();
  /// Asks first: the match is forfeited.
  void backOfTeamsToDashBoardScreen();

 private:
  using Image = engine::ui::Image;
  using Text = engine::ui::Text;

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
