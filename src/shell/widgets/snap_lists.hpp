#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

/// A list that comes to rest with one of its items in the middle. It stands on a `<scroll snaps="true">`, which does
/// the moving; `item="card"` names the template of what it makes.
class SnapList : public engine::Component {
 public:
  const std::vector<engine::Object*>& getScrollItems() const { return scrollRect.children(); }
  int selectedPanID() const { return scrollRect.chosen(); }
  void ClearOldElement();

  // Both shift the items by so many units; the button's value gives the direction.
  void nextElement(float value) { shiftItems(value); }
  void previousElement(float value) { shiftItems(value); }

 protected:
  void configure(const engine::Attributes& attributes) override;
  void make(int count);
  void shiftItems(float units) { scrollRect.setPosition(scrollRect.position() - units); }

  engine::ui::Scroll& scrollRect = dynamic_cast<engine::ui::Scroll&>(object);

 private:
  std::string panPrefab;
};

/// A row of cards that is filled at run time.
class SnapScrolling : public engine::Single<SnapScrolling, SnapList> {
 public:
  /// From things that are there already, or so many new ones.
  void generateView(const std::vector<engine::Object*>& items);
  void generateView(int count);
};

/// A row of cards that stand in the screen's file.
class SnapScrollingList : public SnapList {};

/// A column of which the chosen item is drawn larger.
class SnappScrollingVertical : public engine::Single<SnappScrollingVertical, SnapList> {
 public:
  using Action = std::function<void(int)>;

  /// `onSelected` hears which item is chosen after each press of a button, `onHighlight` of each that becomes it.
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
