#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/component.hpp"

/// The share and invite buttons of the menus and result screens. Nothing is posted to a network: they check the
/// connection.
class MyFBConsole {
 public:
  using VoidCallback = std::function<void()>;

  static MyFBConsole* const mFB;

  /// The screen that a share came from.
  std::string sharedFromString;

  void postOnWall(std::string_view contentTitle, std::string_view contentDescription, std::string_view imageUrl = {},
                  std::string_view link = {});
  void postOnFeed(std::string_view contentTitle, std::string_view contentDescription, std::string_view imageUrl,
                  std::string_view link);
  void Invite(const VoidCallback& callback = {});
  void FBLoginBtn(const VoidCallback& callback = {});
  void FacebookLogout() {}
};

/// Actions of the social buttons.
class MyFbManager : public engine::Component {
 public:
  void FBLoginButton();
  void FBInviteButton();
  void FBShareOnTimeline();
  void FBLogoutButton();
};

struct NativeShare {
  static void ShareText(std::string_view text);
};

/// Shares a picture of the screen with a text.
class NativeScreenshotShare : public engine::Component {
 public:
  static engine::Ref<NativeScreenshotShare> instance;

  void ShareScreenshot(std::string_view subject, std::string_view message, std::string_view name);

 private:
  void wake() override { instance = this; }
  void appFocus(bool focus) override { isFocus = focus; }
  engine::Routine share();

  bool isSharing = false;
  bool isFocus = true;
  std::string shareSubject, shareMessage, screenshotName;
};
