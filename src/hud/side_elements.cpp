#include "hud/side_elements.hpp"

#include "core/dialogs/modal_panel.hpp"
#include "core/game_utility.hpp"
#include "economy/store/inventory_data.hpp"
#include "engine/ui/tween.hpp"
#include "engine/ui/ui.hpp"

ENGINE_COMPONENT(CustomPopUp)
ENGINE_COMPONENT(InGameIAPElements)
ENGINE_COMPONENT(SideNotification)
ENGINE_COMPONENT(ShotTimingText)
ENGINE_COMPONENT(BattingPanel)

void CustomPopUp::wake() { hide(); }

void CustomPopUp::show(float width, float height, float /*x*/, float /*y*/, std::string_view message,
                       bool showOverlay) {
  panel.show();
  setSize(width, height);
  panel.anchor = panel.pivot = showOverlay ? engine::vec2(0.5f) : edge;
  panel.offset = showOverlay ? engine::vec2(0) : fromEdge;
  overlay.setShown(showOverlay);
  messageText.text = message;
}

void CustomPopUp::hide() {
  panel.hide();
  overlay.hide();
}

void CustomPopUp::setAnchoredPositionFromCentre(float x, float y) {
  panel.offset = glm::floor(engine::ui::screenUnits() / 2.0f) + engine::vec2(x, y);
}

void InGameIAPElements::start() {
  InventoryData::instance->getInventory();
  refreshIAPInventoryText();
}

void InGameIAPElements::refreshIAPInventoryText() {
  const int left = InventoryData::instance->twoX_Speed_Boost;
  sprint.text = "Sprint (" + std::to_string(left) + ")";
  sprint.setShown(left > 0);
}

void SideNotification::wake() {
  if (sm != this) return destroy();
  canvas.hide();
}

void SideNotification::ComeAndShow(std::string_view runsRequired, std::string_view message) {
  if (messageShowing) return;
  messageShowing = true;
  runsRequiredText.text = runsRequired;
  messageText.text = message;
  canvas.show();
  engine::ui::play(canvas, "slideRight");
  run(leave());
}

/// Hides the message after some seconds, also while the match is paused.
engine::Routine SideNotification::leave() {
  co_await engine::realSeconds(5);
  engine::ui::hideWith(canvas, "fadeOut");
  co_await engine::realSeconds(2);
  messageShowing = false;
}

void ShotTimingText::wake() { bgImage.hide(); }

void ShotTimingText::show(std::string_view shotTiming, std::string_view textColor) {
  shotText.text = shotTiming;
  shotText.colour = engine::ui::colour(textColor);
  bgImage.show();
  later(0.5f, [this] { engine::ui::hideWith(bgImage, "fadeSlowly"); });
}

void BattingPanel::stopFor(std::string_view news) {
  time = engine::time::Hold("alert");
  const bool isShown = ModalPanel::Instance().Alert(news, [this] {
    time.release();
    GameUtility::playButtonSound();
  });
  if (!isShown) time.release();
}
