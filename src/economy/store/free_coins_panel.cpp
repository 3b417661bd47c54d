#include "core/dialogs/modal_panel.hpp"
#include "core/game_utility.hpp"
#include "core/sharing/my_fb_console.hpp"
#include "engine/single.hpp"

/// A panel with buttons of social networks. They pay nothing, so no screen opens the panel.
class FreeCoinsPanel : public engine::Single<FreeCoinsPanel> {
 public:
  void Show() { panel.show(); }
  void backBtn();
  void FBLoginBtn();
  void FBShareBtn();
  void FBInviteBtn();

 private:
  engine::Object& panel = anchor("freeCoins");
};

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
