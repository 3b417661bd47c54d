#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <ranges>
#include <type_traits>
#include <vector>

// Functions that look something up in a map or a list. They return a pointer to the entry, or null if it is missing. If
// the entries are pointers themselves (also shared ones and `Ref`s), they return the entry itself.

namespace engine {

template <class T>
concept IsPointer = std::is_pointer_v<T> || (std::copyable<T> && requires(const T& t) { t.operator->() == nullptr; });

/// The entry in the form that the functions below return. `From` is the type of its map or list.
template <class From, class T>
auto entryOrNull(T* entry) {
  using Entry = std::remove_const_t<T>;
  if constexpr (IsPointer<Entry>) {
    return entry ? *entry : Entry();
  } else {
    static_assert(std::ranges::borrowed_range<From>, "the entry would be gone with its list");
    return entry;
  }
}

/// The value that a map has under `key`.
template <class Map, class Key>
  requires requires { typename std::remove_reference_t<Map>::mapped_type; }
auto lookUp(Map&& map, const Key& key) {
  const auto found = map.find(key);
  return entryOrNull<Map>(found == map.end() ? nullptr : &found->second);
}

/// The first entry of a list that passes the test.
template <class List, class Test>
auto lookUpIf(List&& list, Test test) {
  const auto found = std::ranges::find_if(list, test);
  return entryOrNull<List>(found == std::ranges::end(list) ? nullptr : &*found);
}

/// The first entry of a list whose `member` is `value`, as in `lookUp(cards, keyname, &Card::keyname)`.
template <class List, class Value, class Member>
auto lookUp(List&& list, const Value& value, Member member) {
  return lookUpIf(list, [&](const auto& entry) { return std::invoke(member, entry) == value; });
}

/// The place of the first entry that is `value`, or whose `member` is, and `otherwise` if there is none.
template <class List, class Value, class Member = std::identity>
int indexOf(const List& list, const Value& value, Member member = {}, int otherwise = -1) {
  const auto found = std::ranges::find(list, value, member);
  return found == std::ranges::end(list) ? otherwise : static_cast<int>(found - std::ranges::begin(list));
}

/// What a function makes of each entry, or a member of each: `eachOf(cards, &Card::keyname)`.
template <class List, class Make>
auto eachOf(const List& list, Make make) {
  std::vector<std::decay_t<std::invoke_result_t<Make&, decltype(*std::ranges::begin(list))>>> made;
  for (const auto& entry : list) made.push_back(std::invoke(make, entry));
  return made;
}

}  // namespace engine
