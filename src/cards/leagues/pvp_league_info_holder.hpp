#pragma once

#include <vector>

#include "cards/card_records.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// A row of the ladder, with one league and its progress bar.
class PvpLeagueInfoHolder : public engine::Component {
 public:
  void SetCurrentLeague(const engine::ui::Sprite& icon, const League& league);
  /// Shows how far the player is on the way from an unlocked league to `next`, which is null for the last one.
  void showProgress(const League& league, const League* next, int stars);
  /// Fills only the bar, from 0 to 1, and leaves the number of stars in it.
  void fillBar(float part);

 private:
  Image& leagueImage = widget<Image>("leagueImage");
  Text& leagueName = widget<Text>("leagueName");
  Widget& leagueProgressSlider = widget<Widget>("leagueProgressSlider");
  Image& progress = widget<Image>("progress");
  Text& starsInLeagueProgressSlider = widget<Text>("starsInLeagueProgressSlider");
  Widget& starObjectInSlider = widget<Widget>("starObjectInSlider");
  std::vector<Widget*> unlockedObject = widgets<Widget>("unlockedObject");
  std::vector<Widget*> lockedObject = widgets<Widget>("lockedObject");
};
