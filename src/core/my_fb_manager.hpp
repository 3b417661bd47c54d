#pragma once

#include "engine/component.hpp"
#include "engine/single.hpp"

/// Stands behind the social buttons of a screen.
class MyFbManager : public engine::Single<MyFbManager> {
 public:
  static inline engine::Ref<MyFbManager>& intance = instance;

  void FBLoginButton();
  void FBInviteButton();
  void FBShareOnTimeline();
  void FBLogoutButton();
  void FacebookShare() {}
  void FacebookGameRequest() {}
  void FBInviteCompletedCallback() {}
};

/// Stands behind the buttons of a social panel, which do nothing.
class FacebookManager : public engine::Component {
 public:
  void FacebookLogin() {}
  void FacebookLogout() {}
  void FacebookShare() {}
  void FacebookGameRequest() {}
  void FacebookInvite() {}
  void GetFriendsPlayingThisGame() {}
};
