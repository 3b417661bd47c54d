#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/preferences.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// The first scene's controller: waits for the databases and for the sign-in, and then opens the main menu.
class SplashSceneScript : public engine::Single<SplashSceneScript> {
 public:
  void LoadMainMenuWithNet();
  void OnNoInternetConnection();
  void ShowPopup(std::string_view msg, std::string_view heading, std::function<void()> retry);
  /// Signs in where that is still awaited. Once the wait is over, it opens the menu instead.
  void GoogleSignIn();
  void OnClickRetryInternet();

  /// The hidden switch of the developers' log: 17 taps turn it on, one more off.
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
  engine::ui::Widget& GoSigningIn = widget<engine::ui::Widget>("signingIn");
  engine::ui::Text& SiginText = widget<engine::ui::Text>("signInText");
  engine::ui::Widget& retryNetPopup = widget<engine::ui::Widget>("retryNetPopup");
  /// Above the dialog, which would leave no way out.
  engine::ui::Widget& quitButton = widget<engine::ui::Widget>("splashExit");
  engine::ui::Text& Txt_VersionNumebr = widget<engine::ui::Text>("version");
  bool isGpLoggedIn = false;
  bool isGpLoginFailed = false;
  bool netFirstAttemptExecuted = false;
  bool isWaitingTimeELapsed = false;
  /// Looks for the network after a while. Either this runs or a dialog asks, never both.
  engine::RoutineHandle attempt;
  int taps = 0;
};

/// A menu that is opened without the start-up wait goes through the first scene.
class LoadSplashIfNeeded : public engine::Component {
  void wake() override;
};
