#include "core/play_services_panel.hpp"

#include "core/my_debug.hpp"
#include "shell/game_utility.hpp"

ENGINE_COMPONENT(PlayServicesPanel, action(&PlayServicesPanel::leaderboardBtn),
                 action(&PlayServicesPanel::achievementBtn), action(&PlayServicesPanel::signInBtn),
                 action(&PlayServicesPanel::logOutBtn))

engine::Ref<PlayServicesPanel> PlayServicesPanel::instance;

void PlayServicesPanel::leaderboardBtn() {
  MyDebug::_log("leaderboardBtn");
  GameUtility::playButtonSound();
}

void PlayServicesPanel::achievementBtn() {
  MyDebug::_log("achievementBtn");
  GameUtility::playButtonSound();
}
