#include "shell/team_selection_screen.hpp"

ENGINE_COMPONENT(TeamSelectionScreen)

engine::Ref<TeamSelectionScreen> TeamSelectionScreen::instance;

void TeamSelectionScreen::Show(TeamSelectorUI::Teams teams, Action OnCLickNext, Action OnClickBack,
                               int yourDefaultIndex, int oppDefaultIndex, bool isLiveEventMode) {
  selector().Show(std::move(teams), !isLiveEventMode, std::move(OnCLickNext), std::move(OnClickBack), yourDefaultIndex,
                  oppDefaultIndex);
}
