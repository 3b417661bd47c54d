#pragma once

#include <algorithm>
#include <limits>
#include <vector>

#include "engine/log.hpp"

/// A list of fixed capacity whose entries are sorted by key, the highest first. Among equal keys the newest comes
/// first.
template <class T>
class MSortedList {
 public:
  explicit MSortedList(int size)
      : keys_(static_cast<std::size_t>(size), kNone), objects_(static_cast<std::size_t>(size)) {}

  int Count = 0;

  float getKey(int index) const { return keys_.at(static_cast<std::size_t>(index)); }
  const T& getObject(int index) const { return objects_.at(static_cast<std::size_t>(index)); }

  void Clear() {
    std::ranges::fill(keys_, kNone);
    std::ranges::fill(objects_, T{});
    Count = 0;
  }
  void Add(float key, T object) {
    if (Count == static_cast<int>(keys_.size())) return engine::logInfo("AlreadyFull");
    const auto at = std::ranges::find_if(keys_, [key](float other) { return other <= key; }) - keys_.begin();
    keys_.insert(keys_.begin() + at, key);
    keys_.pop_back();
    objects_.insert(objects_.begin() + at, std::move(object));
    objects_.pop_back();
    ++Count;
  }

 private:
  static constexpr float kNone = std::numeric_limits<float>::lowest();

  std::vector<float> keys_;
  std::vector<T> objects_;
};
