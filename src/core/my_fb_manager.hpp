#pragma once

#include "engine/component.hpp"

/// Stands behind the social buttons of a screen.
class MyFbManager : public engine::Component {
 public:
  static engine::Ref<MyFbManager> intance;

  void FBLoginButton();
  void FBInviteButton();
  void FBShareOnTimeline();
  void FBLogoutButton();
  void FacebookShare() {}
  void FacebookGameRequest() {}
  void FBInviteCompletedCallback() {}

 private:
  void start() override { intance = this; }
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
