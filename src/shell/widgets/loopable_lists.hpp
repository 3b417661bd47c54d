#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/lists.hpp"

/// An endless row of cards that moves on by itself. It belongs in a `<pager wrapsAround="true">`:
///
///     <pager wrapsAround="true"><LoopableListView item="event_card" scrollFrequency="2"/></pager>
class LoopableListView : public engine::Component {
 public:
  /// Fills the row with `count` new cards, or with existing objects.
  void generateView(int count);
  void generateView(const std::vector<engine::Object*>& items);
  /// Stops the movement. The cards stay.
  void Reset();

 private:
  void configure(const engine::Attributes& attributes) override;
  void enable() override;
  void disable() override { Reset(); }
  void stepByItself();

  engine::ui::Pager& ring = dynamic_cast<engine::ui::Pager&>(object);
  std::string prefab;
  int scrollFrequency = 2;  // seconds of game time
  engine::RoutineHandle stepping;
};

/// A column of equal items. The one in the middle is chosen: `<scroll snaps="true"><LoopableVerticalScrollView
/// item="name" count="12"/></scroll>`.
class LoopableVerticalScrollView : public engine::Component {
 public:
  int selectedPanID() const { return list.chosen(); }
  void ClearOldElement();

 private:
  void configure(const engine::Attributes& attributes) override;
  void start() override;

  Scroll& list = dynamic_cast<Scroll&>(object);
  std::string panPrefab;
  int panCount = 0;
};
