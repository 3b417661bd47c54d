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
  Text& tournamentTitleText = widget<Text>("title");
  Image& trophy = widget<Image>("trophy");
  Text& tournamentDetailsText = widget<Text>("details");
  Text& rewardsOrEntry = widget<Text>("rewardsOrEntry");
  Image& rewardsIcon = widget<Image>("rewardsIcon");
  Text& rewardsText = widget<Text>("rewardsText");
  Button& tournamentPlayButton = widget<Button>("play");
};
