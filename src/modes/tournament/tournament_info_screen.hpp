#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class TournamentButtonItem;

/// What a tournament is about, with the way into it or its price.
class TournamentInfoScreen : public engine::Component {
 public:
  /// One that was begun goes on at once.
  void OnClickTournamentInfo(TournamentButtonItem& card);
  void CloseInfoPanel() { object.hide(); }
  /// What its golden button does.
  void accept();

 private:
  void OnClickTournament() const;
  void OnClickUnlockTournament();

  engine::Ref<TournamentButtonItem> selected;
  engine::ui::Text& tournamentTitleText = widget<engine::ui::Text>("title");
  engine::ui::Image& trophy = widget<engine::ui::Image>("trophy");
  engine::ui::Text& tournamentDetailsText = widget<engine::ui::Text>("details");
  engine::ui::Text& rewardsOrEntry = widget<engine::ui::Text>("rewardsOrEntry");
  engine::ui::Image& rewardsIcon = widget<engine::ui::Image>("rewardsIcon");
  engine::ui::Text& rewardsText = widget<engine::ui::Text>("rewardsText");
  engine::ui::Button& tournamentPlayButton = widget<engine::ui::Button>("play");
};
