#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "core/my_debug.hpp"
#include "engine/at.hpp"

/// Chooses one of several things by a button for the next and one for the previous one, round and round.
template <class Item>
class ArrowButtonedObjectSelector {
 public:
  /// Indexes to step over.
  std::vector<int> AvoidInts;
  /// Gets the chosen thing, and whether an arrow chose it.
  std::function<void(const Item&, bool byArrow)> OnSelectAction;

  void SelectionArray(std::vector<Item> items) { selectionArray = std::move(items); }
  /// -1 before any selection.
  int Selected() const { return selected; }
  void ChangeButton(bool next);
  void SetSelected(int index);

 private:
  bool isAvoided(int index) const { return std::ranges::find(AvoidInts, index) != AvoidInts.end(); }
  void select(int index, bool byArrow) {
    selected = index;
    if (OnSelectAction) OnSelectAction(engine::at(selectionArray, index), byArrow);
  }

  std::vector<Item> selectionArray;
  int selected = -1;
};

template <class Item>
void ArrowButtonedObjectSelector<Item>::ChangeButton(bool next) {
  const int count = static_cast<int>(selectionArray.size());
  if (count == 0) return;
  const int step = next ? 1 : -1;
  const auto wrapped = [&](int index) { return (index % count + count) % count; };
  int candidate = wrapped(selected + step);
  for (int tried = 1; isAvoided(candidate) && tried < count; ++tried) candidate = wrapped(candidate + step);
  if (isAvoided(candidate)) {
    MyDebug::log("All objects in ArrowButtonedObjectSelector are Avoided");
    candidate = wrapped(selected + step);
  }
  select(candidate, true);
}

template <class Item>
void ArrowButtonedObjectSelector<Item>::SetSelected(int index) {
  if (index >= 0 && index < std::ssize(selectionArray)) select(index, false);
}
