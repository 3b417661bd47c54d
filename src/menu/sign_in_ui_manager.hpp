#pragma once

#include <memory>

#include "core/player/user_profile.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/widget.hpp"

/// The sign-in panel of the main menu. It shows the player, a button for guests, and a warning without a connection. It
/// also asks whether to keep the progress on this device or that of the account.
class SignInUIManager : public engine::Single<SignInUIManager> {
 public:
  void UpdateProfileStatus(const std::shared_ptr<UserProfile>& profile, bool onLogout);
  void SetDataAtRiskWarning(const UserProfile& profile);
  void BackToMenu();
  /// Asks which progress to keep. `profile` is the one on the server.
  void ShowExistingDataPopup(const std::shared_ptr<UserProfile>& profile);
  void OnClickKeepServerData();
  void OnClickKeepLocalData();
  void UpdateUserProfilePic(const engine::ui::Sprite& img);
  void OnClickSiginButton();
  const engine::ui::Sprite& picture() const { return ImgProfile.sprite; }

 private:
  void wake() override;
  void enable() override;
  void disable() override;
  void closeExistingDataPopup();

  Button& BtnSignIn = widget<Button>("signIn");
  Widget& GODataAtRisk = widget<Widget>("dataAtRisk");
  Text& TxtProfileWarning = widget<Text>("profileWarning");
  Image& ImgProfile = widget<Image>("profilePicture");
  Text& TxtUserName = widget<Text>("userName");
  Widget& GOExistingDataFound = widget<Widget>("existingDataFound");
  Text& TxtCoins = widget<Text>("existingCoins");
  Text& TxtTickets = widget<Text>("existingTickets");
  const engine::ui::Sprite ImgTempProfile = ImgProfile.sprite;
  std::shared_ptr<UserProfile> currentLoggedInProfile;
};
