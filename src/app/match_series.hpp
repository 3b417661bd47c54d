#pragma once

#include <cstdint>
#include <string>

#include "app/match_choice.hpp"

/// Matches of the computer against itself, without a window.
namespace app {

/// Plays the match that begins with this choice to its end. Says what is wrong where it hangs or does not add up.
std::string playMatch(const MatchChoice& choice, std::uint64_t seed);

/// Plays so many matches on all cores, with one seed after the other, and prints how often each thing happened beside
/// how often it does in real cricket. False where one failed.
bool playSeries(const MatchChoice& choice, std::uint64_t firstSeed, int matches);

}  // namespace app
