#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/sprite.hpp"

/// What the share and invite buttons of the menus and result screens call. Nothing is posted to a network, and nobody
/// signs in to one: they check the connection.
class MyFBConsole : public engine::Single<MyFBConsole> {
 public:
  using VoidCallback = std::function<void()>;
  using Text = std::string_view;

  static inline engine::Ref<MyFBConsole>& mFB = instance;

  // An invitation.
  std::string FriendSelectorTitle = " INVITATION";
  std::string FriendSelectorMessage = "INVITE YOU TO PLAY Kova Cricket";
  std::string FriendSelectorFilters = R"(["app_non_users"])";
  std::string FriendSelectorData = "{}";
  /// Separated by commas.
  std::string FriendSelectorExcludeIds;
  std::string FriendSelectorMax = "10";

  /// Where `getDP` finds the user's own picture.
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
  void CallFBAPI(VoidCallback callback);
  /// What is no picture leaves the old one.
  engine::Routine getDP();

  // Of the whole app, unless the player has switched the sound off.
  void SetSoundstate();
  void MuteSound();

  void OnInitComplete();

  /// False, and the player is told, where there is no network.
  static bool checkConnection();

 private:
  void wake() override;
  engine::Routine WaitForInitialisation();

  VoidCallback fbApiCallCompletedCallback;
};
