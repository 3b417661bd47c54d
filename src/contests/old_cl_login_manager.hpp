#pragma once

#include <string>
#include <string_view>

#include "contests/cash_league_api_handler.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// An older way into the contests, for a server that asks each player once for an access code. The player gets the code
/// by visiting one of the game's social pages. Nothing in the game opens this.
class OldCLLoginManager : public engine::Single<OldCLLoginManager> {
 public:
  bool isUserLoggedInCL = false;
  bool hasUserTappedZCLBtn = false;

  /// The action of the menu's button.
  void ZClandGoogleSignIn();
  /// Opens the page of a social medium, 1 to 3 as in `SocialMediums`.
  void OnOpenSocialPage(int socialId);
  void OnClickUnlock();
  void OnCloseLockPanel();
  void OnClickRetry();
  void OnClickHome();
  void OnClickAlreadyUnlocked();
  void backKeyHandling();

  void OnGooglePlaySuccessfulLogin();
  void OnLogout();
  void OnFailedLogin(std::string_view loginType);

  /// Shows on the button how many contests are open or to come.
  void SetZCLButton();
  void SetZCLButtonWhenNoInternet();
  void NoInternetHandling() { SetZCLButtonWhenNoInternet(); }

  void SetupLoginAndCampaign();
  void ApiCallCampaign(bool tappedOnMenuButton);
  void SendLoginAPICall(bool isSilentCall);
  void GetAccessCode();
  void CodeApplied();
  void showErrorPopup(std::int64_t code);
  void RetryOrRedirectToMenuOnFailedResponse(bool calledFromSilentApi, std::int64_t errorCode, std::string_view heading,
                                             std::string_view message);
  static void UpdateProfileData();

  static bool IsUserAlreadyRegistered(const std::string& gp);
  static void SetUserAsRegistered(const std::string& gp);
  static void ClearCacheForRegisteration();
  static bool getLockStatus();
  static std::string AccessCode();
  static int SocialAction();

 private:
  void start() override;
  void appFocus(bool focus) override;
  engine::Routine updateCodeStatus(bool openURL);
  void take(const std::shared_ptr<CLUserProfile>& profile, const SuccesCodeResponse& status, bool isSilentCall);
  void tellStatus(std::string_view what);
  void setBusy(bool busy);

  Widget& lockPanel = widget<Widget>("lockPanel");
  engine::ui::TextField& Txt_accessCode = widget<engine::ui::TextField>("accessCode");
  Text& errorMessage = widget<Text>("errorMessage");
  Widget& ErrorPopup = widget<Widget>("errorPopup");
  Text& txtPopupErrorHeading = widget<Text>("errorHeading");
  Text& txtPopupErrorMessage = widget<Text>("errorText");
  Button& btnRetry = widget<Button>("retry");
  Button& btnHome = widget<Button>("home");
  Button& btnLoginAgain = widget<Button>("loginAgain");
  Button& Btn_JoinZCL = widget<Button>("join");
  Button& Btn_AlreadyJoined = widget<Button>("alreadyJoined");
  Widget& social = widget<Widget>("social");
  Button& Btn_close = widget<Button>("close");
  Text& Txt_notification = widget<Text>("notification");
  Widget& Icn_loading = widget<Widget>("spinner");
  Text& contestInfo = widget<Text>("contestInfo");
  /// True if the player has done something on the panel. Otherwise closing it is reported as giving up.
  bool hasAnyActionTaken = false;
  bool backInFocus = false;
};
