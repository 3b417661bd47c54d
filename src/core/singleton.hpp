#pragma once

#include "engine/component.hpp"
#include "engine/log.hpp"
#include "engine/world.hpp"

/// Base of a component that exists once. It is searched for in the open scenes when it is asked for.
template <class T>
class Singleton : public engine::Component {
 public:
  /// The active component of this type, or null. It is never created here.
  static T* instance() {
    engine::logInfo("Working in singleton");
    if (!s_instance) s_instance = firstActive();
    return s_instance;
  }

 private:
  static T* firstActive() {
    for (engine::Component* component : engine::World::get().awake)
      if (auto* found = dynamic_cast<T*>(component); found && found->object.isActive()) return found;
    return nullptr;
  }

  static inline engine::Ref<T> s_instance;
};

struct ObjectExtensions {
  /// True for a null pointer. Through a `Ref`, also for an object or component that was destroyed.
  static bool IsNull(const auto& handle) { return !handle; }
};
