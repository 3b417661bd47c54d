#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class TournamentButtonItem;

/// Describes a tournament, with a button that starts or unlocks it.
class TournamentInfoScreen : public engine::Component {
 public:
  /// Opens the description. A tournament that has begun is continued at once instead.
  void OnClickTournamentInfo(TournamentButtonItem& card);
  void CloseInfoPanel() { object.hide(); }
  /// Called by the golden button: starts the tournament, or unlocks it for its price.
  void accept();

 private:
  void update() override;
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
