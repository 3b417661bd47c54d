#include "shell/play_services_panel.hpp"

#include "core/game_utility.hpp"
#include "core/my_debug.hpp"

ENGINE_COMPONENT(PlayServicesPanel, action(&PlayServicesPanel::leaderboardBtn),
                 action(&PlayServicesPanel::achievementBtn), action(&PlayServicesPanel::signInBtn),
                 action(&PlayServicesPanel::logOutBtn))

void PlayServicesPanel::leaderboardBtn() {
  MyDebug::_log("leaderboardBtn");
  GameUtility::playButtonSound();
}

void PlayServicesPanel::achievementBtn() {
  MyDebug::_log("achievementBtn");
  GameUtility::playButtonSound();
}
