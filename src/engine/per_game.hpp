#pragma once

#include <type_traits>
#include <utility>

namespace engine {

namespace detail {

/// Registers a function that `endGlobals` calls at the end of every game.
void putBackWithGame(void* value, void (*putBack)(void* value));

/// A number or bool as a class, so that `PerGame` can derive from it.
template <class T>
class Plain {
 public:
  Plain(T value) : value_(value) {}
  Plain& operator=(T value) {
    value_ = value;
    return *this;
  }
  operator T&() { return value_; }
  operator const T&() const { return value_; }

 private:
  T value_;
};

}  // namespace detail

/// A static value that each game finds as it is written here, whatever the one before has made of it.
///
///     static inline engine::PerGame<int> retries = 3;
template <class T>
class PerGame : public std::conditional_t<std::is_class_v<T>, T, detail::Plain<T>> {
  using Value = std::conditional_t<std::is_class_v<T>, T, detail::Plain<T>>;

 public:
  PerGame(T first = T()) : Value(first), first_(std::move(first)) {
    detail::putBackWithGame(this, [](void* self) {
      auto& value = *static_cast<PerGame*>(self);
      value = value.first_;
    });
  }
  PerGame(const PerGame&) = delete;
  using Value::operator=;

 private:
  const T first_;
};

}  // namespace engine
