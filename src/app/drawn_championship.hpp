#pragma once

#include <string>
#include <string_view>

namespace app {

/// Plays a whole test championship with random results. Returns the standings and the final as a text, from the point
/// of view of `side`, which must take part.
std::string drawnChampionship(std::string_view side);

}  // namespace app
