#pragma once

#include <utility>

#include "engine/component.hpp"

namespace engine {

/// Base of a component that exists only once. `instance` is set while it is built, also if it is hidden and has not
/// woken. If there are two, the first one counts; the other can tell by `instance != this`.
template <class T, class Base = Component>
class Single : public Base {
 public:
  static inline Ref<T> instance;

 protected:
  // The object is not a complete `T` yet, which the sanitizer would report. Nobody uses the pointer before it is.
  template <class... Args>
  [[clang::no_sanitize("vptr")]] explicit Single(Args&&... args) : Base(std::forward<Args>(args)...) {
    if (!instance) instance = static_cast<T*>(this);
  }
};

}  // namespace engine
