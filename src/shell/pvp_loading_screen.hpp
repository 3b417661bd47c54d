#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// The one loading overlay of the menus: blocks the screen while a request runs. A small panel beside it tells that
/// transactions are being synced.
class PvpLoadingScreen : public engine::Single<PvpLoadingScreen> {
 public:
  static bool IsVisible();

  void Show();
  /// Hides itself after some seconds of game time, unless it was shown anew, and then runs the action.
  void Show(float hideAfter, std::function<void()> retrythisMethod = {});
  /// With dots that come and go.
  void Show(std::string_view message);
  void Hide();
  void ShowSync();
  void HideSync();

 private:
  engine::Routine cycleMessage(std::string message);
  engine::Routine spinBall();

  engine::ui::Widget& loadPanel = widget<engine::ui::Widget>("loadPanel");
  engine::ui::Image& ball = widget<engine::ui::Image>("loadingBall");
  engine::ui::Text& Txt_loadingMessage = widget<engine::ui::Text>("loadingMessage");
  engine::ui::Widget& syncInfoPanel = widget<engine::ui::Widget>("syncInfoPanel");
  int shows = 0;
};
