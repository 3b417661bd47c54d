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

  Image& leagueImage = widget<Image>("leagueImage");
  Widget& unlockObject = widget<Widget>("unlockedObject");
  Text& claimMessage = widget<Text>("claimMessage");
  Widget& star = widget<Widget>("star");
  Text& promoteStar = widget<Text>("promoteStar");
};
