#pragma once

#include <vector>

#include "engine/object.hpp"

namespace engine {

/// Base of a component `T` of which all active ones are needed in each picture.
template <class T>
class Listed : public Component {
 public:
  /// In the order in which they were switched on.
  static const std::vector<T*>& allActive() { return listed; }

 protected:
  void enable() override { listed.push_back(static_cast<T*>(this)); }
  void disable() override { std::erase(listed, static_cast<T*>(this)); }

  static inline std::vector<T*> listed;
};

}  // namespace engine
