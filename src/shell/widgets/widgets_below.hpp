#pragma once

#include <vector>

#include "engine/object.hpp"

/// All widgets of a kind below an object, in drawing order.
template <class Widget>
std::vector<Widget*> widgetsBelow(const engine::Object& object) {
  std::vector<Widget*> found;
  for (engine::Object* child : object.children()) {
    if (auto* widget = dynamic_cast<Widget*>(child)) found.push_back(widget);
    const auto inner = widgetsBelow<Widget>(*child);
    found.insert(found.end(), inner.begin(), inner.end());
  }
  return found;
}
