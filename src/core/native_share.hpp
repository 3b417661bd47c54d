#pragma once

#include <string>
#include <string_view>

#include "engine/single.hpp"

/// Hands a text to other apps.
struct NativeShare {
  static void ShareText(std::string_view text);
};

/// Hands them a picture of the screen with a text, one at a time.
class NativeScreenshotShare : public engine::Single<NativeScreenshotShare> {
 public:
  /// Ends every message.
  static std::string LINK();
  /// While a share runs, only its texts are replaced.
  void ShareScreenshot(std::string_view subject, std::string_view message, std::string_view name);

 private:
  void appFocus(bool focus) override { isFocus = focus; }
  engine::Routine share();

  bool isSharing = false;
  bool isFocus = true;
  std::string shareSubject, shareMessage, screenshotName;
};
