#include "hud/in_game_return_button_handler.hpp"

#include "core/notification_message.hpp"
#include "engine/input.hpp"
#include "fielding/field_view.hpp"
#include "hud/inning_summary.hpp"
#include "hud/match_summary.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"
#include "presentation/ground/load_game_scenes.hpp"

namespace {

bool isAtBreak() {
  for (const auto& summary : {InningSummary::instance, InningSummary::dayStatusInstance})
    if (summary && summary->screenPanel.isActive()) return true;
  return MatchSummary::ms && MatchSummary::ms->screenPanel.isActive();
}

}  // namespace

/// An open dialog has taken the key before.
void InGameReturnButtonHandler::UpdateHandler() {
  if (!engine::input::takeBack()) return;
  if (CutSceneManager::csm->activeCutScene || isAtBreak())
    NotificationMessage::nm->ComeAndShow("YOU CAN'T GO BACK AT THIS STAGE");
  else if (FieldView::instance && FieldView::instance->isFieldRadarClicked)
    FieldView::instance->zoomInRadar();
  else if (LoadGameScenes::instance)
    LoadGameScenes::instance->loadpauseScreen();
}
