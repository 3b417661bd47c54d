#include <functional>
#include <string>
#include <string_view>

#include "core/analytics/analytics_event_system.hpp"
#include "core/config/core_config.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/debugging/testing_manager.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/game_utility.hpp"
#include "core/player/gpg_login_manager.hpp"
#include "core/player/user_preferences.hpp"
#include "engine/audio/audio.hpp"
#include "engine/component.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"
#include "modes/live/live_series_data.hpp"
#include "shell/shell_config.hpp"
#include "teams/all_player_data.hpp"
#include "teams/server_data_config.hpp"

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

ENGINE_COMPONENT(SplashSceneScript, ACTIONS(enablelogs, exitFromGame))
ENGINE_COMPONENT(LoadSplashIfNeeded, order(-3000))

namespace {

constexpr const char* kCheckInternet = "Unable to login.\nPlease check your internet connection and try again";

bool mayPlay() { return GameUtility::IsInternetAvailable() || ShellConfig::get().allowToPlayWithoutNetSplash; }

}  // namespace

void LoadSplashIfNeeded::wake() {
  if (AllPlayerData::apd) return;
  MyDebug::_log("ALL PLAYER DATA IS NULL , Laod splash ");
  for (engine::Object* other : engine::currentScene().root().children()) other->hide();
  engine::loadScene(scenes::splash).open();
}

void SplashSceneScript::wake() {
  GPGLoginManager::OnLogin.join(*this, &SplashSceneScript::OnGpGLogin);
  GPGLoginManager::OnFailedLogin.join(*this, &SplashSceneScript::OnGpGFailedLogin);
}

void SplashSceneScript::start() {
  GoSigningIn.hide();
  retryNetPopup.hide();
  isGpLoggedIn = GPGLoginManager::instance->IsGooglePlayLoggedIn();
  Txt_VersionNumebr.text = "Version " + AnalyticsEventSystem::getCurrentAppVersion();
  run(SwitchSplashScreen(), engine::WhenHidden::goesOn);
  engine::audio::setVolume(UserPreferences::p->IsSoundActive() ? 1 : 0);
}

engine::Routine SplashSceneScript::SwitchSplashScreen() {
  AnalyticsEventSystem::Splash_Screen("loaded");
  co_await engine::seconds(0.2f);
  LiveSeriesData::instance->StartLoadingLiveSeriesData();
  if (!isGpLoginFailed) showSigningIn();
  co_await engine::seconds(1);
  co_await engine::until([this] {
    return ServerDataConfigTeams::serverDataLoadingComplete &&
           (isGpLoggedIn || !CoreConfig::get().enableGPGloginOnSplash);
  });
  attempt.stop();
  ModalPanel::Instance().ClosePanel();
  quitButton.hide();
  retryNetPopup.hide();
  GoSigningIn.hide();
  co_await engine::seconds(0.05f);
  isWaitingTimeELapsed = true;
  LoadMainMenuWithNet();
}

void SplashSceneScript::showSigningIn() {
  SiginText.text = "Signing In ...";
  GoSigningIn.show();
}

void SplashSceneScript::LoadMainMenuWithNet() {
  if (!mayPlay()) return OnNoInternetConnection();
  // The menu may take a while to load. Whatever becomes of the login until then is told there.
  GPGLoginManager::OnLogin.leave(*this);
  GPGLoginManager::OnFailedLogin.leave(*this);
  ModalPanel::Instance().ClosePanel();
  engine::loadScene(scenes::menu).open();
}

// Sign-in and connection, which run while the scene waits.

void SplashSceneScript::OnGpGLogin(bool /*isFirstAttempt*/) {
  isGpLoggedIn = true;
  isGpLoginFailed = false;
  if (!mayPlay()) findNoInternet();
}

void SplashSceneScript::findNoInternet() {
  GoSigningIn.hide();
  netFirstAttemptExecuted ? OnNoInternetConnection() : tryAgain(NoInternetFlowForFirstTime());
}

void SplashSceneScript::OnGpGFailedLogin(const std::string& failureReason, bool /*isFirstAttempt*/) {
  GoSigningIn.hide();
  retryNetPopup.hide();
  isGpLoginFailed = true;
  const auto retry = [this] { GoogleSignIn(); };
  const bool isOnline = GameUtility::IsInternetAvailable();
  if (failureReason == "Canceled" && isOnline)
    ShowPopup("Unable to login.\nPlease try again", "Login Failed", retry);
  else if (failureReason == "Canceled" || mayPlay())
    ShowPopup(kCheckInternet, "Login Failed ", retry);
  else
    findNoInternet();
}

void SplashSceneScript::GoogleSignIn() {
  if (isWaitingTimeELapsed) return LoadMainMenuWithNet();
  if (isGpLoggedIn || !CoreConfig::get().enableGPGloginOnSplash) return;  // the wait opens the menu
  showSigningIn();
  GPGLoginManager::instance->m_SignIn("auto", "splash", false);
}

void SplashSceneScript::OnNoInternetConnection() {
  GoSigningIn.hide();
  ShowPopup("Please check your internet connection and try again.", "Internet Connection Error",
            [this] { OnClickRetryInternet(); });
}

void SplashSceneScript::ShowPopup(std::string_view msg, std::string_view heading, std::function<void()> retry) {
  attempt.stop();
  retryNetPopup.hide();
  quitButton.show();
  ModalPanel::Instance().Alert(
      false, heading, msg,
      [this, retry = std::move(retry)] {
        quitButton.hide();
        retry();
      },
      "RETRY");
}

void SplashSceneScript::tryAgain(engine::Routine routine) {
  attempt.stop();
  attempt = run(std::move(routine), engine::WhenHidden::goesOn);
}

void SplashSceneScript::OnClickRetryInternet() {
  retryNetPopup.show();
  tryAgain(CheckInternet(3));
}

engine::Routine SplashSceneScript::CheckInternet(float waitbeforePing) {
  co_await engine::seconds(waitbeforePing);
  retryNetPopup.hide();
  GameUtility::IsInternetAvailable() ? GoogleSignIn() : OnNoInternetConnection();
}

engine::Routine SplashSceneScript::NoInternetFlowForFirstTime() {
  netFirstAttemptExecuted = true;
  return CheckInternet(2);
}

// Hidden buttons.

void SplashSceneScript::enablelogs() {
  constexpr int kOn = 17;
  if (++taps == kOn) TestingManager::setLoggingEnable(true);
  if (taps <= kOn) return;
  taps = 0;
  TestingManager::setLoggingEnable(false);
}

void SplashSceneScript::exitFromGame() { engine::quit(); }
