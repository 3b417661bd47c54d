#include "core/sharing/my_fb_console.hpp"

#include <fmt/format.h>

#include "core/config/core_config.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/dialogs/notification_message.hpp"
#include "core/game_utility.hpp"
#include "core/player/user_preferences.hpp"
#include "engine/audio/audio.hpp"
#include "engine/http.hpp"
#include "engine/text.hpp"

ENGINE_COMPONENT(MyFBConsole)

void MyFBConsole::wake() {
  if (mFB != this) return object.destroy();
}

bool MyFBConsole::checkConnection() {
  if (GameUtility::IsInternetAvailable()) return true;
  ModalPanel::Instance().Alert("You don't have internet connection.", GameUtility::playButtonSound);
  return false;
}

void MyFBConsole::postOnWall(Text /*contentTitle*/, Text /*contentDescription*/, Text /*imageUrl*/, Text /*link*/) {
  GameUtility::playButtonSound();
  checkConnection();
}

void MyFBConsole::postOnFeed(Text contentTitle, Text contentDescription, Text imageUrl, Text link) {
  postOnWall(contentTitle, contentDescription, imageUrl, link);
}

void MyFBConsole::Invite(VoidCallback callback) {
  callWhenFBInviteCompleted = std::move(callback);
  if (!checkConnection()) return;
  MyDebug::_log(fmt::format("Not sent:{} '{}' {} to {} of {}, leaving out {}", FriendSelectorTitle,
                            FriendSelectorMessage, FriendSelectorData,
                            engine::text::toInt(FriendSelectorMax).value_or(0), FriendSelectorFilters,
                            engine::text::split(FriendSelectorExcludeIds, ",", false).size()));
}

void MyFBConsole::FBLoginBtn(VoidCallback callback) {
  callWhenFBLoggedIn = std::move(callback);
  if (!GameUtility::IsInternetAvailable()) NotificationMessage::tell("Please Check Your Internet Connection");
}

engine::Routine MyFBConsole::getDP() {
  const auto reply = co_await engine::http::send(engine::http::get(url, CoreConfig::get().requestTimeout));
  if (const auto picture = engine::ui::Sprite::fromPng(reply.body))
    ownPicture = picture;
  else
    MyDebug::logWarning("The user's picture could not be fetched. " + reply.error);
  if (const VoidCallback completed = std::exchange(fbApiCallCompletedCallback, nullptr)) completed();
}

void MyFBConsole::SetSoundstate() {
  if (UserPreferences::p->IsSoundActive()) engine::audio::setVolume(1);
}

void MyFBConsole::MuteSound() {
  if (UserPreferences::p->IsSoundActive()) engine::audio::setVolume(0);
}

void MyFBConsole::OnInitComplete() { run(WaitForInitialisation()); }

engine::Routine MyFBConsole::WaitForInitialisation() { co_await engine::seconds(1); }
