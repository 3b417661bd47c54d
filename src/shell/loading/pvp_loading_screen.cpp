#include "shell/loading/pvp_loading_screen.hpp"

#include "core/debugging/my_debug.hpp"
#include "engine/time.hpp"
#include "engine/ui/tween.hpp"

ENGINE_COMPONENT(PvpLoadingScreen)

bool PvpLoadingScreen::IsVisible() { return instance && instance->loadPanel.isShown(); }

void PvpLoadingScreen::Show() {
  ++shows;
  if (loadPanel.isShown()) return MyDebug::_log("Loading already visible.......");
  MyDebug::_log("[ScreenOpen] Loading Panel ", loadPanel.isShown());
  loadPanel.show();
  engine::stopRoutines("loadingBall", *this);
  run(spinBall(), engine::WhenHidden::goesOn, "loadingBall");
}

engine::Routine PvpLoadingScreen::spinBall() {
  for (float turn = 0; loadPanel.isShown(); turn += 240 * engine::time::realDelta()) {
    ball.setLocalRotation(engine::euler({0, 0, turn}));
    co_await engine::nextFrame();
  }
}

void PvpLoadingScreen::Show(float hideAfter, std::function<void()> retrythisMethod) {
  Show();
  later(hideAfter, [this, show = shows, retry = std::move(retrythisMethod)] {
    if (show == shows) Hide();
    if (retry) retry();
  });
}

void PvpLoadingScreen::Show(std::string_view message) {
  Show();
  engine::stopRoutines("loadingMessage", *this);
  run(cycleMessage(std::string(message)), engine::WhenHidden::goesOn, "loadingMessage");
}

void PvpLoadingScreen::Hide() {
  Txt_loadingMessage.hide();
  if (!loadPanel.isShown()) return MyDebug::_log("Loading not visible, Can't hide...");
  MyDebug::_log("[ScreenClosed] Loading Panel ");
  loadPanel.hide();
}

engine::Routine PvpLoadingScreen::cycleMessage(std::string message) {
  Txt_loadingMessage.show();
  for (int dots = 1; loadPanel.isShown(); dots = (dots + 1) % 4) {
    Txt_loadingMessage.text = message + std::string(static_cast<std::size_t>(dots), '.');
    co_await engine::realSeconds(1);
  }
}

void PvpLoadingScreen::ShowSync() {
  syncInfoPanel.show();
  engine::ui::play(syncInfoPanel, "fadeIn");
}

void PvpLoadingScreen::HideSync() {
  if (syncInfoPanel.isShown()) engine::ui::hideWith(syncInfoPanel, "fadeOut");
}
