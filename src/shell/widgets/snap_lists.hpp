#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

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
