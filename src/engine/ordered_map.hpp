#pragma once

#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

namespace engine {

/// A map that keeps the order in which its keys were added. For tens of entries, not for thousands; adding a key moves
/// the values, so keep no reference to one across that.
template <class Key, class T>
class OrderedMap {
 public:
  using key_type = Key;
  using mapped_type = T;
  using value_type = std::pair<Key, T>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<value_type> entries) : entries_(entries) {}

  T& operator[](const Key& key) {
    if (T* found = find(key)) return *found;
    return entries_.emplace_back(key, T{}).second;
  }
  T* find(const Key& key) {
    const auto at = std::ranges::find(entries_, key, &value_type::first);
    return at == entries_.end() ? nullptr : &at->second;
  }
  const T* find(const Key& key) const { return const_cast<OrderedMap*>(this)->find(key); }
  /// Throws where the key is missing.
  const T& at(const Key& key) const {
    if (const T* found = find(key)) return *found;
    throw std::out_of_range("no such key");
  }
  T& at(const Key& key) { return const_cast<T&>(std::as_const(*this).at(key)); }
  bool contains(const Key& key) const { return find(key); }
  bool erase(const Key& key) {
    return std::erase_if(entries_, [&](const value_type& entry) { return entry.first == key; }) > 0;
  }
  void clear() { entries_.clear(); }

  std::size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  auto begin() { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }

  bool operator==(const OrderedMap&) const = default;

 private:
  std::vector<value_type> entries_;
};

}  // namespace engine
