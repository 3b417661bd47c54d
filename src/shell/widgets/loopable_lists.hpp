#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/lists.hpp"

/// A ring of cards that steps on by itself. It stands on a `<pager wrapsAround="true">`:
///
///     <pager wrapsAround="true"><LoopableListView item="event_card" scrollFrequency="2"/></pager>
class LoopableListView : public engine::Component {
 public:
  /// From new cards, or from things that are there already.
  void generateView(int count);
  void generateView(const std::vector<engine::Object*>& items);
  /// Stands still; the cards stay.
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

/// A column of equal things, of which the one in the middle is chosen: `<scroll
/// snaps="true"><LoopableVerticalScrollView item="name" count="12"/></scroll>`.
class LoopableVerticalScrollView : public engine::Component {
 public:
  int selectedPanID() const { return list.chosen(); }
  void ClearOldElement();

 private:
  void configure(const engine::Attributes& attributes) override;
  void start() override;

  engine::ui::Scroll& list = dynamic_cast<engine::ui::Scroll&>(object);
  std::string panPrefab;
  int panCount = 0;
};
