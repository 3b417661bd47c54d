#pragma once

#include <utility>

#include "engine/component.hpp"

namespace engine {

/// Base of a component of which there is one. `instance` knows it from its building on, also while it is hidden and has
/// not woken. Of two the first one counts; the other finds out by `instance != this`.
template <class T, class Base = Component>
class Single : public Base {
 public:
  static inline Ref<T> instance;

 protected:
  // It is no `T` yet, which that sanitizer would complain of; nobody follows the pointer before it is.
  template <class... Args>
  [[clang::no_sanitize("vptr")]] explicit Single(Args&&... args) : Base(std::forward<Args>(args)...) {
    if (!instance) instance = static_cast<T*>(this);
  }
};

}  // namespace engine
