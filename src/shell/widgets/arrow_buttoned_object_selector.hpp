#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "core/debugging/my_debug.hpp"
#include "engine/at.hpp"

/// Chooses one of several items with two buttons, for the next and the previous one. After the last comes the first.
template <class Item>
class ArrowButtonedObjectSelector {
 public:
  /// Indices that the buttons skip.
  std::vector<int> AvoidInts;
  /// Called with the chosen item, and whether a button has chosen it.
  std::function<void(const Item&, bool byArrow)> OnSelectAction;

  void SelectionArray(std::vector<Item> items) { selectionArray = std::move(items); }
  /// The index of the chosen item; -1 before any choice.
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
