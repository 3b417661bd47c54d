#pragma once

#include "cards/leagues/pvp_league_info_holder.hpp"
#include "engine/component.hpp"
#include "engine/event.hpp"
#include "engine/ui/controls.hpp"

/// One step of the ladder: a league, and the stars that open it.
class PvpLeagueInfo : public engine::Component {
 public:
  engine::Event<> chosen;

  /// `next` is null for the last league.
  void show(const engine::ui::Sprite& icon, const League& league, const League* next);
  void fillBar(float part) { row().fillBar(part); }
  void markAsCurrent();
  void ShowInfo() { chosen.raise(); }

  // Each highlights one part of this row while the introduction explains it.
  void ShowLockStatusFtue();
  void ShowStarsFtue();
  void ShowLeagueIconFtue();
  void hideFtue();

 private:
  PvpLeagueInfoHolder& row() const { return *object.getBelow<PvpLeagueInfoHolder>(); }

  engine::ui::Image& leagueImage = widget<engine::ui::Image>("leagueImage");
  engine::ui::Widget& unlockObject = widget<engine::ui::Widget>("unlockedObject");
  engine::ui::Text& claimMessage = widget<engine::ui::Text>("claimMessage");
  engine::ui::Widget& star = widget<engine::ui::Widget>("star");
  engine::ui::Text& promoteStar = widget<engine::ui::Text>("promoteStar");
};
