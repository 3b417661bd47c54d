#pragma once

#include "engine/single.hpp"
#include "shell/team_selector_ui.hpp"

/// The main menu's choice of the two sides, whose captains stand behind it in their kits.
class TeamSelectionScreen : public engine::Single<TeamSelectionScreen> {
 public:
  using Action = TeamSelectorUI::Action;

  /// In a live event both columns may step to the side of the other: they swap.
  void Show(TeamSelectorUI::Teams teams, Action OnCLickNext, Action OnClickBack, int yourDefaultIndex,
            int oppDefaultIndex, bool isLiveEventMode);
  int yourTeamSelectedID() const { return selector().yourTeamIndex(); }
  int opponentTeamSelectedID() const { return selector().oppTeamIndex(); }

 private:
  void wake() override;
  void enable() override;
  void disable() override;
  void showCaptains();
  TeamSelectorUI& selector() const { return teamSelector.component<TeamSelectorUI>(); }

  engine::Object& teamSelector = anchor("teamSelector");
  /// The main screen is never switched off, and would be seen between the captains.
  std::vector<engine::Ref<engine::ui::Screen>> unseen;
};
