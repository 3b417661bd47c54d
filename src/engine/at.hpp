#pragma once

#include <cstddef>

namespace engine {

/// The entry of a list at a place that is kept as an `int` or an enumerator. Throws where there is none, also below 0.
template <class List, class Place>
auto& at(List& list, const Place& place) {
  return list.at(static_cast<std::size_t>(place));
}

}  // namespace engine
