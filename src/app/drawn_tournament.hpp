#pragma once

#include <string>
#include <string_view>

namespace app {

/// Plays a whole tournament with random results in which `side`, one of its own sides, reaches the final. Returns
/// tables and play-offs as a text. Empty where there is no such tournament.
std::string drawnTournament(std::string_view name, std::string_view side);

}  // namespace app
