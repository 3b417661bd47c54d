#include "shell/splash_scene_script.hpp"

#include "core/analytics_event_system.hpp"
#include "core/core_config.hpp"
#include "core/game_utility.hpp"
#include "core/gpg_login_manager.hpp"
#include "core/modal_panel.hpp"
#include "core/my_debug.hpp"
#include "core/testing_manager.hpp"
#include "core/user_preferences.hpp"
#include "engine/audio/audio.hpp"
#include "engine/scene.hpp"
#include "modes/live/live_series_data.hpp"
#include "shell/shell_config.hpp"
#include "teams/all_player_data.hpp"
#include "teams/server_data_config.hpp"

ENGINE_COMPONENT(SplashSceneScript, action(&SplashSceneScript::enablelogs), action(&SplashSceneScript::exitFromGame))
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
  if (!mayPlay()) return OnNoInternetConnection(true);
  engine::loadScene(scenes::menu).open();
}

// Sign-in and connection, beside the wait.

void SplashSceneScript::OnGpGLogin(bool /*isFirstAttempt*/) {
  isGpLoggedIn = true;
  isGpLoginFailed = false;
  if (!mayPlay()) findNoInternet();
}

void SplashSceneScript::findNoInternet() {
  GoSigningIn.hide();
  if (netFirstAttemptExecuted)
    OnNoInternetConnection(false);
  else
    run(NoInternetFlowForFirstTime(), engine::WhenHidden::goesOn);
}

void SplashSceneScript::OnGpGFailedLogin(const std::string& failureReason, bool /*isFirstAttempt*/) {
  GoSigningIn.hide();
  retryNetPopup.hide();
  isGpLoginFailed = true;
  const auto retry = [this](bool) { GoogleSignIn(false); };
  const bool isOnline = GameUtility::IsInternetAvailable();
  if (failureReason == "Canceled" && isOnline)
    ShowPopup("Unable to login.\nPlease try again", "Login Failed", retry, false);
  else if (failureReason == "Canceled" || mayPlay())
    ShowPopup(kCheckInternet, "Login Failed ", retry, false);
  else
    findNoInternet();
}

void SplashSceneScript::GoogleSignIn(bool calledFromLoadMenu) {
  const bool isNeeded = !isGpLoggedIn && CoreConfig::get().enableGPGloginOnSplash;
  if (!isNeeded) {
    if (calledFromLoadMenu && isWaitingTimeELapsed) LoadMainMenuWithNet();
    return;
  }
  showSigningIn();
  GPGLoginManager::instance->m_SignIn("auto", "splash", false);
}

void SplashSceneScript::OnNoInternetConnection(bool calledFromLoadMenu) {
  GoSigningIn.hide();
  ShowPopup(
      "Please check your internet connection and try again.", "Internet Connection Error",
      [this](bool fromLoadMenu) { OnClickRetryInternet(fromLoadMenu); }, calledFromLoadMenu);
}

void SplashSceneScript::ShowPopup(std::string_view msg, std::string_view heading, std::function<void(bool)> retry,
                                  bool calledFromLoadmenu) {
  quitButton.show();
  const auto tryAgain = [this, retry = std::move(retry), calledFromLoadmenu] {
    quitButton.hide();
    retry(calledFromLoadmenu);
  };
  ModalPanel::Instance().Alert(false, heading, msg, tryAgain, "RETRY");
}

void SplashSceneScript::OnClickRetryInternet(bool calledFromLoadmenu) {
  retryNetPopup.show();
  run(CheckInternet(3, calledFromLoadmenu), engine::WhenHidden::goesOn);
}

engine::Routine SplashSceneScript::CheckInternet(float waitbeforePing, bool calledFromLoadmenu) {
  co_await engine::seconds(waitbeforePing);
  retryNetPopup.hide();
  if (GameUtility::IsInternetAvailable())
    GoogleSignIn(calledFromLoadmenu);
  else
    OnNoInternetConnection(calledFromLoadmenu);
}

engine::Routine SplashSceneScript::NoInternetFlowForFirstTime() {
  netFirstAttemptExecuted = true;
  co_await engine::seconds(2);
  if (GameUtility::IsInternetAvailable())
    GoogleSignIn(false);
  else
    OnNoInternetConnection(false);
}

// Behind the picture.

void SplashSceneScript::enablelogs() {
  constexpr int kOn = 17;
  if (++taps == kOn) TestingManager::setLoggingEnable(true);
  if (taps <= kOn) return;
  taps = 0;
  TestingManager::setLoggingEnable(false);
}

void SplashSceneScript::exitFromGame() { engine::quit(); }
