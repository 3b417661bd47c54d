#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace app {

/// A whole auction, in which the computer bids for all ten franchises: squads and prices, that of `side` first. Empty
/// where no franchise has that code.
std::string drawnAuction(std::string_view side, std::uint64_t seed);

}  // namespace app
