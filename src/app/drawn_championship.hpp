#pragma once

#include <string>
#include <string_view>

namespace app {

/// A whole test championship with drawn results, seen by one of its sides: the standings and the final.
std::string drawnChampionship(std::string_view side);

}  // namespace app
