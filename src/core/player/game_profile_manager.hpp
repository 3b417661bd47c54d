#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "core/player/user_profile.hpp"
#include "core/requests/web_request.hpp"
#include "engine/event.hpp"
#include "engine/single.hpp"

/// Owns the current profile. When the game starts it loads the last player's, or the guest's. It signs in to the game's
/// server once the game services have told who plays, and announces every change.
class GameProfileManager : public engine::Single<GameProfileManager> {
 public:
  using Profile = std::shared_ptr<UserProfile>;

  /// Never null after the start.
  Profile currentUser;
  /// The profile that is being signed in.
  Profile tempProfile;
  bool IsLoggedIn = false;
  bool IsGameLoginInProgress = false;
  /// True once it has taken over the player who is signed in to the game services.
  bool SignedIntoGoogleplay = false;

  /// Raised with the new profile, and whether a logout has brought it.
  engine::Event<const Profile&, bool> OnSetUserProfile;
  /// Raised together with `OnSetUserProfile`. The middle value is the previous profile, or null.
  engine::Event<const Profile&, const Profile&, bool> OnSetUserProfileEx;
  engine::Event<const Profile&> OnLoginComplete;
  /// Raised with the reason, and whether the login ran without the player asking for it.
  engine::Event<const Status&, bool> OnLoginFailed;
  engine::Event<const Profile&> OnLogout;
  /// Raised just before `OnLoginComplete` where the account logs in on this device for the first time.
  engine::Event<> OnNewDevice;
  /// Raised with a text for the loading overlay while the player has to wait, and with an empty one when the wait is
  /// over.
  engine::Event<std::string_view> OnBusy;
  /// Answers whether that player still has to choose whose coins and tickets to keep: the device's or the account's.
  std::function<bool(const Profile&)> hasOpenQuestion;
  /// Asked before another account takes over: true at the menu while no dialog is open, so that no match changes hands.
  std::function<bool()> mayChangePlayer;

  /// The current profile's id; the guest's while there is no profile yet.
  static std::string currentUserId();
  /// The status that follows from the network and from whether somebody is signed in.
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
  /// Fills `tempProfile` with the name and ids that the game services know.
  void identify();
  engine::Routine requestLogin(bool silentLogin);
  /// Covers the menu while a login runs that the player has asked for. Any other login uncovers it after a moment and
  /// continues in the background.
  engine::Routine coverTheMenu();
  void OnLogin(const Profile& profile);
  void showAlertPopup(std::string_view heading, std::string_view message);

  void forgetTap();

  bool signInBtnTapped = false;
};

inline UserProfile& user() { return *GameProfileManager::instance->currentUser; }
