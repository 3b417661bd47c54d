#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// Covers all contest screens while they wait for the contest server.
class ZCLLoadingScreen : public engine::Single<ZCLLoadingScreen> {
 public:
  static bool IsVisible() { return instance && instance->loadPanel.isShown(); }
  void Show() { loadPanel.show(); }
  /// Shows the cover for so many seconds of game time, and then runs the action.
  void Show(float hideAfter, std::function<void()> retrythisMethod = {});
  /// Shows a message with moving dots.
  void Show(std::string_view message);
  void Hide();

 private:
  engine::Routine countDots(std::string message);

  Widget& loadPanel = widget<Widget>("loadPanel");
  Text& Txt_loadingMessage = widget<Text>("loadingMessage");
  engine::RoutineHandle dots_;
};

inline void showContestLoading(bool shown) {
  if (ZCLLoadingScreen::instance) shown ? ZCLLoadingScreen::instance->Show() : ZCLLoadingScreen::instance->Hide();
}
