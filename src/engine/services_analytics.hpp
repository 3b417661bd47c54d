#pragma once

#include <string>
#include <string_view>

#include "engine/ordered_map.hpp"

/// Analytics: events go to a file in the data folder, one JSON object a line, and nowhere else.
namespace engine::analytics {

using Parameters = OrderedMap<std::string, std::string>;

void logEvent(std::string_view name, const Parameters& parameters);

}  // namespace engine::analytics
