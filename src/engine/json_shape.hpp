#pragma once

#include <algorithm>

#include "engine/json.hpp"

namespace engine::json {

/// Whether reading `from` as a T would skip nothing: for records of which a half is worse than none, such as a purse.
/// Absent members and unknown keys do not count against it.
template <class T>
bool fits(const Value& from) {
  if constexpr (detail::Record<T>) {
    bool whole = from.isObject();
    T().visitFields([&]<class... Member>(const char* fields, const Member&...) {
      static const std::vector<std::string> names = detail::keys(fields);
      auto name = names.begin();
      ((whole = whole && (!from.has(*name) || fits<Member>(from[*name])), ++name), ...);
    });
    return whole;
  } else if constexpr (detail::isList<T>) {
    return (from.isList() || from.isNull()) && std::ranges::all_of(from.items(), fits<typename T::value_type>);
  } else {
    T value{};
    return readValue(from, value);
  }
}

}  // namespace engine::json
