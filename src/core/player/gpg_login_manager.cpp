#include "core/player/gpg_login_manager.hpp"

#include "core/analytics/analytics_event_system.hpp"
#include "core/config/core_config.hpp"
#include "core/config/custom_build_settings.hpp"
#include "core/config/qx_app_config.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/dialogs/notification_message.hpp"
#include "core/game_utility.hpp"
#include "engine/preferences.hpp"
#include "engine/services_player.hpp"

namespace player = engine::player;
namespace preferences = engine::preferences;

ENGINE_COMPONENT(GPGLoginManager)

void GPGLoginManager::wake() {
  if (instance != this) return object.destroy();
  OnFetchprofilePic.join(*this, [](const engine::ui::Sprite& picture) { UserPic = picture; });
}

void GPGLoginManager::start() {
  OnFailedLogin.join(*this, [this](const std::string&, bool) {
    isLoginInProgress = hasTappedSignInButton = false;
    if (lastLoginType != "auto") return;
    QxAppConfig::SetRemainingLoginAttempts();
    OnFailedAutoLogin.raise();
  });
  if (CoreConfig::get().enableGPGloginOnSplash) m_SignIn("auto", "splash", true);
}

void GPGLoginManager::m_SignIn(std::string_view type, std::string_view location, bool firtsAttempt) {
  MyDebug::_log("Game services: sign-in ", type);
  isLoginInProgress = true;
  lastLoginType = type;
  engine::stopRoutines("signIn", *this);
  try {
    player::signIn();
  } catch (const std::exception& problem) {
    MyDebug::logError("Game services: the sign-in could not begin: " + std::string(problem.what()));
    NotificationMessage::tell("Invalid attempt. Try again");
    return OnFailedLogin.raise("InternalError", firtsAttempt);
  }
  run(signIn(std::string(type), std::string(location), firtsAttempt), engine::WhenHidden::goesOn, "signIn");
}

engine::Routine GPGLoginManager::signIn(std::string type, std::string location, bool firstAttempt) {
  const auto failure = [](const char* reason) { return GameUtility::IsInternetAvailable() ? reason : "NoInternet"; };
  std::optional<player::SignIn> outcome;
  co_await engine::until([&outcome] { return (outcome = player::outcome()).has_value(); });
  if (outcome != player::SignIn::success) {
    const std::string reason = outcome == player::SignIn::canceled ? "Canceled" : "InternalError";
    recordOutcome(type, location, failure(reason.c_str()), firstAttempt);
    co_return OnFailedLogin.raise(reason, firstAttempt);
  }

  preferences::set("lastUserID", player::id());
  authorizationCode = player::requestAuthCode();
  if (authorizationCode.empty() && CoreConfig::get().enableGpgAuthentication) {
    MyDebug::_log("Game services: no code for the game's server");
    recordOutcome(type, location, failure("AuthenticationFailed"), firstAttempt);
    co_return OnFailedLogin.raise("AuthenticationFailed", firstAttempt);
  }
  OpenSavedGame(player::id(), false);
  const auto tellPicture = []() -> engine::Routine {
    co_await engine::until([] { return static_cast<bool>(player::picture()); });
    OnFetchprofilePic.raise(player::picture());
  };
  run(tellPicture, engine::WhenHidden::goesOn);
  recordOutcome(type, location, "", firstAttempt);
  isLoginInProgress = false;
  isGpgLoggedIn = true;
  OnLogin.raise(firstAttempt);
}

void GPGLoginManager::recordOutcome(std::string_view type, std::string_view location, std::string_view failure,
                                    bool firstAttempt) {
  preferences::set("gpgloggedinlastsession", failure.empty() ? "true" : "false");
  if (failure.empty())
    AnalyticsEventSystem::Google_play_services("Signincompleted", type, location, "");
  else if (firstAttempt)
    AnalyticsEventSystem::Google_play_services("Signinfailed", type, location, failure);
}

bool GPGLoginManager::IsGooglePlayLoggedIn() const {
  if (CustomBuildSettings::isDevelopmentBuild && isLoggedInEditor) return true;
  return isGpgLoggedIn && player::isSignedIn() &&
         (!authorizationCode.empty() || !CoreConfig::get().enableGpgAuthentication);
}

bool GPGLoginManager::LoggedIntoLastSession() const {
  return preferences::getText("gpgloggedinlastsession", "false") == "true";
}

void GPGLoginManager::OpenSavedGame(std::string_view filename, bool saving) {
  if (player::isSignedIn()) OnSavedGame.raise(filename, saving);
}
