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
  engine::ui::Image& leagueImage = widget<engine::ui::Image>("leagueImage");
  engine::ui::Text& leagueName = widget<engine::ui::Text>("leagueName");
  engine::ui::Widget& leagueProgressSlider = widget<engine::ui::Widget>("leagueProgressSlider");
  engine::ui::Image& progress = widget<engine::ui::Image>("progress");
  engine::ui::Text& starsInLeagueProgressSlider = widget<engine::ui::Text>("starsInLeagueProgressSlider");
  engine::ui::Widget& starObjectInSlider = widget<engine::ui::Widget>("starObjectInSlider");
  std::vector<engine::ui::Widget*> unlockedObject = widgets<engine::ui::Widget>("unlockedObject");
  std::vector<engine::ui::Widget*> lockedObject = widgets<engine::ui::Widget>("lockedObject");
};
