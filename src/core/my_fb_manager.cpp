#include "core/my_fb_manager.hpp"

#include "core/analytics_event_system.hpp"
#include "core/game_utility.hpp"
#include "core/my_fb_console.hpp"

ENGINE_COMPONENT(MyFbManager, action(&MyFbManager::FBLoginButton), action(&MyFbManager::FBInviteButton),
                 action(&MyFbManager::FBShareOnTimeline), action(&MyFbManager::FBLogoutButton),
                 action(&MyFbManager::FacebookShare), action(&MyFbManager::FacebookGameRequest))
ENGINE_COMPONENT(FacebookManager, action(&FacebookManager::FacebookLogin), action(&FacebookManager::FacebookLogout),
                 action(&FacebookManager::FacebookShare), action(&FacebookManager::FacebookGameRequest),
                 action(&FacebookManager::FacebookInvite), action(&FacebookManager::GetFriendsPlayingThisGame))

void MyFbManager::FBLoginButton() {
  GameUtility::playButtonSound();
  MyFBConsole::checkConnection();
  AnalyticsEventSystem::TDHomescreen("FB_Login");
}

void MyFbManager::FBInviteButton() {
  GameUtility::playButtonSound();
  MyFBConsole::mFB->Invite([] {});
}

void MyFbManager::FBShareOnTimeline() {
  GameUtility::playButtonSound();
  if (MyFBConsole::checkConnection()) MyFBConsole::mFB->postOnWall("Kova Cricket", "Play cricket with Kova Cricket!");
}

void MyFbManager::FBLogoutButton() { MyFBConsole::mFB->FacebookLogout(); }
