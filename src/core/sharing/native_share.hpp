#pragma once

#include <string>
#include <string_view>

#include "engine/single.hpp"

/// Hands a text to other apps.
struct NativeShare {
  static void ShareText(std::string_view text);
};

/// Hands other apps a picture of the screen with a text, one at a time.
class NativeScreenshotShare : public engine::Single<NativeScreenshotShare> {
 public:
  /// The link to the game that stands at the end of every shared message.
  static std::string LINK();
  /// Takes the picture and shares it. While another share is running, only its texts are replaced.
  void ShareScreenshot(std::string_view subject, std::string_view message, std::string_view name);

 private:
  void appFocus(bool focus) override { isFocus = focus; }
  engine::Routine share();

  bool isSharing = false;
  bool isFocus = true;
  std::string shareSubject, shareMessage, screenshotName;
};
