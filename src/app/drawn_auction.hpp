#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace app {

/// Runs a whole auction in which the computer bids for all ten franchises. Returns squads and prices as a text, those
/// of `side` first. Empty where no franchise has that code.
std::string drawnAuction(std::string_view side, std::uint64_t seed);

}  // namespace app
