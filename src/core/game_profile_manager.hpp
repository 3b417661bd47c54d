#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "core/user_profile.hpp"
#include "core/web_request.hpp"
#include "engine/event.hpp"
#include "engine/single.hpp"

/// The one owner of the current profile. Makes the last player's, or the guest's, current at the start; signs in to the
/// game's server once the game services know who plays; and announces every change.
class GameProfileManager : public engine::Single<GameProfileManager> {
 public:
  using Profile = std::shared_ptr<UserProfile>;

  /// Never null after the start.
  Profile currentUser;
  /// The one that is being signed in.
  Profile tempProfile;
  bool IsLoggedIn = false;
  bool IsGameLoginInProgress = false;
  /// Has taken over a sign-in of the game services.
  bool SignedIntoGoogleplay = false;

  /// (profile, OnLogout)
  engine::Event<const Profile&, bool> OnSetUserProfile;
  /// (profile, the one before it or null, OnLogout)
  engine::Event<const Profile&, const Profile&, bool> OnSetUserProfileEx;
  engine::Event<const Profile&> OnLoginComplete;
  /// (status, IsSilentLogin)
  engine::Event<const Status&, bool> OnLoginFailed;
  engine::Event<const Profile&> OnLogout;
  /// The login that follows is the account's first on this device.
  engine::Event<> OnNewDevice;
  /// What the player has to wait for; empty when he need not any more.
  engine::Event<std::string_view> OnBusy;
  /// Whether that player has still to answer whose money counts, the device's or the account's.
  std::function<bool(const Profile&)> hasOpenQuestion;
  /// At the menu, and nothing is being asked.
  std::function<bool()> mayChangePlayer;

  /// The guest's before anybody is known.
  static std::string currentUserId();
  /// By the network, and by whether somebody is signed in.
  static ProfileStatus statusOf(const UserProfile& profile);
  void SetUserProfile(Profile profile, bool onLogout);
  /// The stored profile of a user, else a new guest.
  Profile GetUserProfile(std::string_view userId);
  void GetUserProfile(std::string_view userId, const std::function<void(const Profile&)>& callback) {
    callback(GetUserProfile(userId));
  }
  void DoSignIn();
  void OnSignInButton();
  bool NeedToShowForcedLogin() const;
  void LoginAPICall(bool silentLogin);
  void OnGPLogin(bool attemptFirst);
  void OnGPLoginCustom();
  void OnFailedGPLogin(const std::string& failureReason, bool attemptFirst);
  void OnGPLogout();
  void OnFailedLogin(const Status& status, bool silentLogin);

 private:
  void wake() override;
  void start() override;
  /// Fills `tempProfile` with what the game services know.
  void identify();
  engine::Routine requestLogin(bool silentLogin);
  /// For as long as a login takes that the player asked for; any other soon goes on behind the menu.
  engine::Routine coverTheMenu();
  void OnLogin(const Profile& profile);
  void showAlertPopup(std::string_view heading, std::string_view message);

  void forgetTap();

  bool signInBtnTapped = false;
};

inline UserProfile& user() { return *GameProfileManager::instance->currentUser; }
