#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/sprite.hpp"

/// Behind the share and invite buttons of menus and result screens. They only check the connection: nothing is posted
/// to a social network, and nobody signs in to one.
class MyFBConsole : public engine::Single<MyFBConsole> {
 public:
  using VoidCallback = std::function<void()>;
  using Text = std::string_view;

  static inline engine::Ref<MyFBConsole>& mFB = instance;

  // The texts and limits of an invitation.
  std::string FriendSelectorTitle = " INVITATION";
  std::string FriendSelectorMessage = "INVITE YOU TO PLAY Kova Cricket";
  std::string FriendSelectorFilters = R"(["app_non_users"])";
  std::string FriendSelectorData = "{}";
  /// Ids of friends who are not invited, separated by commas.
  std::string FriendSelectorExcludeIds;
  std::string FriendSelectorMax = "10";

  /// The address from which `getDP` loads the user's own picture.
  std::string url;
  engine::ui::Sprite ownPicture;
  /// The screen that a share came from.
  std::string sharedFromString;

  // No login or invitation ever completes, so these two are never called.
  VoidCallback callWhenFBLoggedIn;
  VoidCallback callWhenFBInviteCompleted;

  void postOnWall(Text contentTitle, Text contentDescription, Text imageUrl = {}, Text link = {});
  void postOnFeed(Text contentTitle, Text contentDescription, Text imageUrl, Text link);
  void Invite(VoidCallback callback = {});
  void FBLoginBtn(VoidCallback callback = {});
  void FacebookLogout() {}

  /// `callback` is called once, when the next `getDP` has ended.
  void CallFBAPI(VoidCallback callback) { fbApiCallCompletedCallback = std::move(callback); }
  /// Loads the user's picture from `url`. If the answer is no picture, the old one stays.
  engine::Routine getDP();

  // Switch the sound of the whole app on and off. It stays off where the player has switched it off.
  void SetSoundstate();
  void MuteSound();

  void OnInitComplete();

  /// Returns false where there is no network, and tells the player so.
  static bool checkConnection();

 private:
  void wake() override;
  engine::Routine WaitForInitialisation();

  VoidCallback fbApiCallCompletedCallback;
};
