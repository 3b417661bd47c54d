#include "core/game_utility.hpp"

#include "core/debugging/my_debug.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "engine/crypto.hpp"
#include "engine/files.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/services_device.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"

using engine::ui::Rect;
using engine::ui::Widget;

namespace {
/// The widget's rectangle, moved as code or an animation has moved it.
Rect placeOf(const Widget& widget) {
  Rect place = widget.rect();
  place.at += engine::vec2(widget.localPose().position);
  return place;
}
/// Turns a rectangle of negative size into the same area with a positive size.
Rect upright(const Rect& place) { return {glm::min(place.at, place.end()), glm::abs(place.size)}; }
}  // namespace

bool GameUtility::IsInternetAvailable() { return engine::device::isOnline(); }
std::string GameUtility::PathStub() { return engine::files::dataFolder().string(); }
const std::string& GameUtility::CurrentScene() { return engine::sceneName(); }

float GameUtility::NormalTimeScale() {
  MyDebug::_log("get timescale normal ");
  return 1;
}

void GameUtility::SetTimeScaleToZero() {
  MyDebug::_log("Set timescale to 0 ");
  engine::time::setScale(0);
}

void GameUtility::SceneBaseAlert(const std::function<void()>& action, std::string_view title, std::string_view msg,
                                 std::string_view showMsgOnScene) {
  if (CurrentScene() == showMsgOnScene && ModalPanel::acrossScenes().Alert(false, title, msg, action)) return;
  if (action) action();
}

bool GameUtility::CheckIfObjectInside(const Widget& outer, const Widget& inner) {
  const Rect zone = placeOf(outer);
  const Rect marker = placeOf(inner);
  return zone.at.x <= marker.at.x && zone.end().x >= marker.end().x;
}

std::string GameUtility::AuthID() {
  std::string id = engine::preferences::getText("_authId");
  if (!id.empty()) return id;
  id = engine::text::replaced(engine::crypto::guid(), "-", "");
  engine::preferences::set("_authId", id);
  authIDMade.raise();
  return id;
}

void ButtonExtension::HandleVisibility(engine::ui::Button& button, bool show, bool hasText) {
  button.colour.a = show ? 1.0f : 0.0f;  // hides the picture alone, not the text
  button.interactable = show;
  if (hasText) button.showsText = show;
}

bool RectTransformExtension::RectOverlaps(const Widget& a, const Widget& b) {
  const Rect first = upright(placeOf(a));
  const Rect second = upright(placeOf(b));
  return second.at.x < first.end().x && second.end().x > first.at.x && second.at.y < first.end().y &&
         second.end().y > first.at.y;
}
