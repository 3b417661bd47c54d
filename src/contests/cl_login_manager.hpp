#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "contests/cash_league_api_handler.hpp"
#include "engine/event.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"

/// The way into the contests: their button in the menu, and the login that most of their screens need. It comes by
/// itself once the player is signed in to the game services.
class CLLoginManager : public engine::Single<CLLoginManager> {
 public:
  bool isLoginApiInProgress = false;
  bool hasUserTappedZCLBtn = false;
  bool isUserLoggedInCL = false;
  /// The campaigns have arrived, which happens once a run.
  static inline engine::PerGame<bool> hasCampaignData;
  engine::Event<const std::shared_ptr<CLUserProfile>&> OnLoginComplete;
  engine::Event<const ZCLError&, bool> OnLoginFailed;  // (error, isAutoLogin)
  bool SignedIntoGoogleplay = false;
  /// After the next login; the last one asked for counts.
  std::function<void()> actionOnLoginCallback;

  /// The menu's button.
  void OnClickZCLButton();
  void ApiCallCampaign(bool tappedOnMenuButton);
  /// The menu is open: campaigns and login come while the player looks at it.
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

  /// Somebody who pressed a button waits for the login under way.
  bool isAwaited = false;
};
