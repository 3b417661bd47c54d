#pragma once

#include <string_view>
#include <vector>

#include "engine/object.hpp"

/// Deletes all children of a list, before it is filled again.
inline void destroyChildren(engine::Object& list) {
  while (list.childCount() > 0) list.child(0).destroy();
}

/// The nearest object with this name: searches below the parent, then below the parent's parent, and so on. It must
/// exist.
inline engine::Object& nearestNamed(const engine::Object& from, std::string_view name) {
  const engine::Object* around = from.parent();
  while (around->parent() && !around->find(name)) around = around->parent();
  return around->need(name);
}

/// The widget with this name below an object. It must exist.
template <class Widget>
Widget& widgetBelow(const engine::Object& object, std::string_view name) {
  return dynamic_cast<Widget&>(object.need(name));
}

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
