#include "core/social_sharing.hpp"

#include "core/analytics_event_system.hpp"
#include "core/build_settings.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "engine/services_device.hpp"
#include "engine/window.hpp"
#include "presentation/sfx_manager.hpp"
#include "shell/game_utility.hpp"
#include "shell/modal_panel.hpp"
#include "shell/notification_message.hpp"

ENGINE_COMPONENT(MyFbManager, action(&MyFbManager::FBLoginButton), action(&MyFbManager::FBInviteButton),
                 action(&MyFbManager::FBShareOnTimeline), action(&MyFbManager::FBLogoutButton))
ENGINE_COMPONENT(NativeScreenshotShare)

namespace {

MyFBConsole theConsole;

void playButtonSound() {
  if (SFXManager::instance) SFXManager::instance->PlayButtonSFX();
}
void alertOffline() { ModalPanel::Instance().Alert("You don't have internet connection.", playButtonSound, "OKAY"); }
void toast(std::string_view message) {
  if (NotificationMessage::nm) NotificationMessage::nm->ComeAndShow(message);
}

constexpr const char* kTitle = "Kova Cricket";
constexpr const char* kTagline = "Play real cricket with Kova Cricket!";

}  // namespace

MyFBConsole* const MyFBConsole::mFB = &theConsole;

void MyFBConsole::postOnWall(std::string_view /*contentTitle*/, std::string_view /*contentDescription*/,
                             std::string_view /*imageUrl*/, std::string_view /*link*/) {
  playButtonSound();
  if (!GameUtility::IsInternetAvailable()) alertOffline();
}
void MyFBConsole::postOnFeed(std::string_view contentTitle, std::string_view contentDescription,
                             std::string_view imageUrl, std::string_view link) {
  postOnWall(contentTitle, contentDescription, imageUrl, link);
}
void MyFBConsole::Invite(const VoidCallback& /*callback*/) {
  if (!GameUtility::IsInternetAvailable()) alertOffline();
}
void MyFBConsole::FBLoginBtn(const VoidCallback& /*callback*/) {
  if (!GameUtility::IsInternetAvailable()) toast("Please Check Your Internet Connection");
}

void MyFbManager::FBLoginButton() {
  playButtonSound();
  if (!GameUtility::IsInternetAvailable()) alertOffline();
  AnalyticsEventSystem::TDHomescreen("FB_Login");
}
void MyFbManager::FBInviteButton() {
  playButtonSound();
  MyFBConsole::mFB->Invite();
}
void MyFbManager::FBShareOnTimeline() {
  playButtonSound();
  if (GameUtility::IsInternetAvailable())
    MyFBConsole::mFB->postOnWall(kTitle, kTagline);
  else
    alertOffline();
}
void MyFbManager::FBLogoutButton() { MyFBConsole::mFB->FacebookLogout(); }

void NativeShare::ShareText(std::string_view text) { engine::device::share("Share text via...", text); }

engine::Ref<NativeScreenshotShare> NativeScreenshotShare::instance;

void NativeScreenshotShare::ShareScreenshot(std::string_view subject, std::string_view message, std::string_view name) {
  screenshotName = engine::files::safeName(name) + ".png";
  shareSubject = subject;
  shareMessage = std::string(message) + "\nDownload  " + BuildSettings::get().downloadLink;
  engine::logInfo("Sharing Screenshot: " + screenshotName + " : " + shareSubject + " : " + shareMessage + " ---");
  if (!isSharing) run(share(), engine::WhenHidden::goesOn);
}

engine::Routine NativeScreenshotShare::share() {
  isSharing = true;
  co_await engine::endOfFrame();
  const auto file = engine::files::dataFolder() / screenshotName;
  const bool written = engine::Window::current() && engine::Window::current()->writePng(file.string());
  if (!written) engine::logWarning("Can't Write screenshot::::" + file.string());
  co_await engine::seconds(0.5f);
  // Without its picture the message goes alone.
  engine::device::share("Share your match result",
                        shareSubject + "\n" + shareMessage + (written ? "\n" + file.string() : ""));
  co_await engine::until([this] { return isFocus; });
  isSharing = false;
}
