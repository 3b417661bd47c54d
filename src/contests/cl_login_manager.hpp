#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "contests/cash_league_api_handler.hpp"
#include "engine/event.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"

/// Opens the contests from the menu, and logs the player in to the contest server, which most contest screens need. The
/// login happens by itself once the player is signed in to the game services.
class CLLoginManager : public engine::Single<CLLoginManager> {
 public:
  bool isLoginApiInProgress = false;
  bool hasUserTappedZCLBtn = false;
  bool isUserLoggedInCL = false;
  /// True once the campaigns have arrived. They are fetched again when they run out.
  static inline engine::PerGame<bool> hasCampaignData;
  engine::Event<const std::shared_ptr<CLUserProfile>&> OnLoginComplete;
  engine::Event<const ZCLError&, bool> OnLoginFailed;  // (error, isAutoLogin)
  bool SignedIntoGoogleplay = false;
  /// Runs after the next login. Only the last action that was asked for does.
  std::function<void()> actionOnLoginCallback;

  /// The action of the menu's button.
  void OnClickZCLButton();
  void ApiCallCampaign(bool tappedOnMenuButton);
  /// Fetches the campaigns and logs in while the player looks at the menu.
  void prepare();
  /// Runs the action after a login, for a screen that needs one. `location` is told to the analytics.
  void SignInFromButton(std::string_view location, std::function<void()> executeOnLogin);
  void DoSignIn(bool isAutoLogin);
  void SendLoginAPICall(bool isAutoLogin);

  void OnGPLogin();
  void OnGPLogout();
  void OnFailedGPLogin();
  void UpdateProfileData();

 private:
  void wake() override;
  void _OnLoginComplete(const std::shared_ptr<CLUserProfile>& profile);
  void _OnLoginFailed(const ZCLError& error, bool isAutoLogin);

  /// True while the player waits for a login, having pressed a button that needs one.
  bool isAwaited = false;
};
