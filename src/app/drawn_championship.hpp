#pragma once

#include <string>
#include <string_view>

namespace app {

/// A whole test championship with drawn results, seen by the side: the standings and the final.
std::string drawnChampionship(std::string_view side);

}  // namespace app
