#include "shell/widgets/snap_lists.hpp"

#include "core/debugging/my_debug.hpp"
#include "engine/scene.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(SnapScrolling, ACTIONS(nextElement, previousElement))
ENGINE_COMPONENT(SnapScrollingList, ACTIONS(nextElement, previousElement))
ENGINE_COMPONENT(SnappScrollingVertical, ACTIONS(scrollUpBtn, scrollDownBtn))

void SnapList::ClearOldElement() { destroyChildren(object); }

void SnapList::make(int count) {
  ClearOldElement();
  for (int i = 0; i < count; ++i) engine::build(panPrefab, object);
  scrollRect.choose(0, engine::ui::Tell::nobody, true);
}

void SnapScrolling::generateView(const std::vector<engine::Object*>& items) {
  for (engine::Object* item : items) item->setParent(&object, false);
}
void SnapScrolling::generateView(int count) { make(count); }

void SnappScrollingVertical::wake() {
  scrollRect.coast = 200;
  scrollRect.reach = 5;
  scrollRect.changed.join(*this, [this](int chosen) {
    if (onHighlightAction) onHighlightAction(chosen);
  });
}

void SnappScrollingVertical::generateView(int count, Action onSelected, Action onHighlight) {
  MyDebug::log("Generate View");
  make(count);
  onSelectedAction = std::move(onSelected);
  onHighlightAction = std::move(onHighlight);
}

void SnappScrollingVertical::step(float units) {
  shiftItems(units);
  if (onSelectedAction) onSelectedAction(selectedPanID());
}

/// Lets the chosen item grow and all others shrink.
void SnappScrollingVertical::update() {
  constexpr float kLarge = 1.15f, kSmall = 0.9f, kPart = 0.15f;
  int shown = 0;
  for (engine::Object* item : getScrollItems()) {
    if (!item->isShown()) continue;
    const float target = shown++ == selectedPanID() ? kLarge : kSmall;
    const float scale = engine::lerp(item->localPose().scale.x, target, kPart);
    item->setLocalScale({scale, scale, 1});
  }
}
