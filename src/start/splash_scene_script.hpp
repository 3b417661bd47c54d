#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/preferences.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// Controls the first scene: waits for the databases and the sign-in, and then opens the main menu.
class SplashSceneScript : public engine::Single<SplashSceneScript> {
 public:
  void LoadMainMenuWithNet();
  void OnNoInternetConnection();
  void ShowPopup(std::string_view msg, std::string_view heading, std::function<void()> retry);
  /// Starts the sign-in, unless it has succeeded already. If the scene has waited long enough, it opens the menu
  /// instead.
  void GoogleSignIn();
  void OnClickRetryInternet();

  /// A hidden switch for the developers' log: 17 taps turn it on, one more turns it off.
  void enablelogs();
  void exitFromGame();

 private:
  void wake() override;
  void start() override;
  engine::Routine SwitchSplashScreen();
  engine::Routine CheckInternet(float waitbeforePing);
  engine::Routine NoInternetFlowForFirstTime();
  void OnGpGLogin(bool isFirstAttempt);
  void OnGpGFailedLogin(const std::string& failureReason, bool isFirstAttempt);
  void findNoInternet();
  void tryAgain(engine::Routine routine);
  void showSigningIn();

  engine::preferences::Patience patience;
  Widget& GoSigningIn = widget<Widget>("signingIn");
  Text& SiginText = widget<Text>("signInText");
  Widget& retryNetPopup = widget<Widget>("retryNetPopup");
  /// A way to quit. It is in front of the dialog about the missing connection, which has none.
  Widget& quitButton = widget<Widget>("splashExit");
  Text& Txt_VersionNumebr = widget<Text>("version");
  bool isGpLoggedIn = false;
  bool isGpLoginFailed = false;
  bool netFirstAttemptExecuted = false;
  bool isWaitingTimeELapsed = false;
  /// The routine that checks the connection after a while. It never runs while a dialog asks about the connection.
  engine::RoutineHandle attempt;
  int taps = 0;
};

/// Opens the first scene instead of the menu, if the game has not gone through it yet.
class LoadSplashIfNeeded : public engine::Component {
  void wake() override;
};
