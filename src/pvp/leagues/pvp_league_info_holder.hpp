#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "pvp/card_records.hpp"

/// A league on the ladder.
class PvpLeagueInfoHolder : public engine::Component {
 public:
  void SetCurrentLeague(const engine::ui::Sprite& icon, const League& league);
  /// On the way from an unlocked league to the `next`, which the last one has not.
  void showProgress(const League& league, const League* next, int stars);
  /// Just the bar, 0 to 1, without the stars in it.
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
