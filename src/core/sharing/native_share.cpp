#include "core/sharing/native_share.hpp"

#include "core/config/build_settings.hpp"
#include "core/dialogs/notification_message.hpp"
#include "core/game_utility.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "engine/services_device.hpp"
#include "engine/window.hpp"

ENGINE_COMPONENT(NativeScreenshotShare)

namespace {

bool writeScreenshot(const std::string& file) {
  engine::Window* window = engine::Window::current();
  if (!window) return false;
  window->draw();  // draws again, since the frame that is on the screen cannot be read back
  return window->writePng(file);
}

}  // namespace

void NativeShare::ShareText(std::string_view text) {
  engine::device::share("Share text via...", text);
  NotificationMessage::tell("COPIED. PASTE IT TO YOUR FRIENDS");
}

std::string NativeScreenshotShare::LINK() { return "\nDownload  " + BuildSettings::get().downloadLink; }

void NativeScreenshotShare::ShareScreenshot(std::string_view subject, std::string_view message, std::string_view name) {
  constexpr std::string_view kEnding = ".png";
  if (name.ends_with(kEnding)) name.remove_suffix(kEnding.size());
  screenshotName = "/" + engine::files::safeName(name) + std::string(kEnding);
  shareSubject = subject;
  shareMessage = std::string(message) + LINK();
  engine::logInfo("Sharing Screenshot: " + screenshotName + " : " + shareSubject + " : " + shareMessage + " ---");
  if (!isSharing) run(share(), engine::WhenHidden::goesOn);
}

engine::Routine NativeScreenshotShare::share() {
  isSharing = true;
  co_await engine::endOfFrame();
  const std::string file = GameUtility::PathStub() + screenshotName;
  const bool written = writeScreenshot(file);
  if (!written) engine::logWarning("Can't Write screenshot::::" + file);
  co_await engine::seconds(0.5f);
  // If the picture could not be written, the text goes alone.
  NativeShare::ShareText(shareSubject + "\n" + shareMessage + (written ? "\n" + file : ""));
  co_await engine::until([this] { return isFocus; });
  isSharing = false;
}
