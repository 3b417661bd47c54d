#include "economy/store/free_coins_panel.hpp"

#include "core/dialogs/modal_panel.hpp"
#include "core/game_utility.hpp"
#include "core/sharing/my_fb_console.hpp"

ENGINE_COMPONENT(FreeCoinsPanel, ACTIONS(backBtn, FBLoginBtn, FBShareBtn, FBInviteBtn))

namespace {

bool isOnline() {
  GameUtility::playButtonSound();
  if (GameUtility::IsInternetAvailable()) return true;
  ModalPanel::Instance().Alert("You don't have internet connection.", GameUtility::playButtonSound);
  return false;
}

}  // namespace

void FreeCoinsPanel::backBtn() {
  GameUtility::playButtonSound();
  panel.hide();
}
void FreeCoinsPanel::FBLoginBtn() { isOnline(); }
void FreeCoinsPanel::FBShareBtn() {
  if (isOnline()) MyFBConsole::mFB->postOnWall("Kova Cricket", "Bat, bowl and field through every kind of cricket.");
}
void FreeCoinsPanel::FBInviteBtn() {
  if (isOnline()) MyFBConsole::mFB->Invite();
}
