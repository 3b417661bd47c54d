#pragma once

#include <string>
#include <string_view>

namespace app {

/// A whole tournament with drawn results, in which the side, one of its own, reaches the final: its tables and
/// play-offs. Empty where there is no such tournament.
std::string drawnTournament(std::string_view name, std::string_view side);

}  // namespace app
