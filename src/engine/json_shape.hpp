#pragma once

#include <algorithm>

#include "engine/json.hpp"
#include "engine/text.hpp"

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

/// A copy of `from` with only the members of T, whose keys get the exact names that T uses. For texts that write the
/// names in another case.
template <class T>
Value withNamesOf(const Value& from) {
  if constexpr (detail::Record<T>) {
    if (!from.isObject()) return from;
    Value named = Value::object();
    const auto take = [&]<class Member>(const std::string& name, const Member&) {
      const auto found = std::ranges::find(from.keys(), text::lower(name), text::lower);
      if (found == from.keys().end()) return;
      named.add(name, withNamesOf<Member>(from.items()[static_cast<std::size_t>(found - from.keys().begin())]));
    };
    T().visitFields([&](const char* fields, const auto&... member) {
      static const std::vector<std::string> names = detail::keys(fields);
      auto name = names.begin();
      (take(*name++, member), ...);
    });
    return named;
  } else if constexpr (detail::Map<T> || detail::isList<T>) {
    Value named = from;
    for (Value& item : named.items()) {
      if constexpr (detail::Map<T>)
        item = withNamesOf<typename T::mapped_type>(item);
      else
        item = withNamesOf<typename T::value_type>(item);
    }
    return named;
  } else {
    return from;
  }
}

}  // namespace engine::json
