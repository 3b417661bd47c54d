#pragma once

#include "shell/team_selector_ui.hpp"

/// The main menu's choice of the two sides.
class TeamSelectionScreen : public engine::Component {
 public:
  using Action = TeamSelectorUI::Action;

  static engine::Ref<TeamSelectionScreen> instance;

  /// In a live event both columns may step to the side of the other: they swap.
  void Show(TeamSelectorUI::Teams teams, Action OnCLickNext, Action OnClickBack, int yourDefaultIndex,
            int oppDefaultIndex, bool isLiveEventMode);
  int yourTeamSelectedID() const { return selector().yourTeamIndex(); }
  int opponentTeamSelectedID() const { return selector().oppTeamIndex(); }

 private:
  void wake() override { instance = this; }
  TeamSelectorUI& selector() const { return teamSelector.component<TeamSelectorUI>(); }

  engine::Object& teamSelector = anchor("teamSelector");
};
