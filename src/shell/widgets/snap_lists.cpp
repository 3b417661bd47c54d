#include <functional>
#include <string>
#include <vector>

#include "core/debugging/my_debug.hpp"
#include "engine/component.hpp"
#include "engine/scene.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"
#include "shell/widgets/widgets_below.hpp"

/// A list that always stops with one item in the middle. It belongs on a `<scroll snaps="true">`, which does the
/// scrolling. `item="card"` names the template for new items.
class SnapList : public engine::Component {
 public:
  const std::vector<engine::Object*>& getScrollItems() const { return scrollRect.children(); }
  int selectedPanID() const { return scrollRect.chosen(); }
  void ClearOldElement();

  // Move the items by `value` units. Its sign gives the direction.
  void nextElement(float value) { shiftItems(value); }
  void previousElement(float value) { shiftItems(value); }

 protected:
  void configure(const engine::Attributes& attributes) override { panPrefab = attributes("item"); }
  void make(int count);
  void shiftItems(float units) { scrollRect.setPosition(scrollRect.position() - units); }

  Scroll& scrollRect = dynamic_cast<Scroll&>(object);

 private:
  std::string panPrefab;
};

/// A row of cards that is created while the game runs.
class SnapScrolling : public engine::Single<SnapScrolling, SnapList> {
 public:
  /// Fills the row with existing objects, or with `count` new cards.
  void generateView(const std::vector<engine::Object*>& items);
  void generateView(int count);
};

/// A row of cards that are written in the screen's file.
class SnapScrollingList : public SnapList {};

/// A column of items. The chosen one is drawn larger.
class SnappScrollingVertical : public engine::Single<SnappScrollingVertical, SnapList> {
 public:
  using Action = std::function<void(int)>;

  /// Fills the column. `onSelected` runs after each press of a button, `onHighlight` whenever another item becomes the
  /// chosen one. Both get its index.
  void generateView(int count, Action onSelected, Action onHighlight);
  void scrollUpBtn() { step(kButtonStep); }
  void scrollDownBtn() { step(-kButtonStep); }
  void tempAdjustments() { step(-1); }
  void resetContentRect() { scrollRect.choose(0, engine::ui::Tell::nobody, true); }

 private:
  static constexpr float kButtonStep = 35;

  void wake() override;
  void update() override;
  void step(float units);

  Action onSelectedAction, onHighlightAction;
};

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
