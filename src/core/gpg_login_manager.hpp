#pragma once

#include <string>
#include <string_view>

#include "engine/event.hpp"
#include "engine/single.hpp"
#include "engine/ui/sprite.hpp"

/// Signs the player in to the game services, and gets the code with which the game's server knows him.
class GPGLoginManager : public engine::Single<GPGLoginManager> {
 public:
  static engine::Event<bool> OnLogin;                            // (isFirstAttempt)
  static engine::Event<const std::string&, bool> OnFailedLogin;  // (reason, isFirstAttempt)
  static engine::Event<> OnLogout;
  /// The menu's own attempt has failed: it goes on without.
  static inline engine::Event<> OnFailedAutoLogin;
  /// The cloud's copy with this name can be read, or (true) written.
  static inline engine::Event<std::string_view, bool> OnSavedGame;
  static engine::Event<const engine::ui::Sprite&> OnFetchprofilePic;
  static inline engine::ui::Sprite UserPic;

  /// Makes every sign-in test true, in a development build.
  bool isLoggedInEditor = false;
  bool isLoginInProgress = false;
  bool hasTappedSignInButton = false;
  std::string authorizationCode;

  /// `type` is "auto" or "manual", `location` where it was started.
  void m_SignIn(std::string_view type, std::string_view location, bool firtsAttempt);
  bool IsGooglePlayLoggedIn() const;
  bool LoggedIntoLastSession() const;
  /// Opens the cloud's copy of the test championship, to read or to write it.
  void OpenSavedGame(std::string_view filename, bool saving);

  // Nobody ever signs out, and the card mode has no login of its own.
  void SignOut() {}
  void OnLogoutPvP() {}
  void LoginPvPInEditor() {}
  void ApiCallPvPLogin() {}

 private:
  void wake() override;
  void start() override;
  engine::Routine signIn(std::string type, std::string location, bool firstAttempt);
  engine::Routine fetchPicture();
  void recordOutcome(std::string_view type, std::string_view location, std::string_view failure, bool firstAttempt);

  bool isGpgLoggedIn = false;
  std::string lastLoginType;
};
