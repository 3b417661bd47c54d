#pragma once

#include <cstdint>
#include <string>

#include "app/match_choice.hpp"

/// Matches of the computer against itself, without a window.
namespace app {

/// Plays the match that begins with this choice to its end. Says what is wrong where it hangs or does not add up.
std::string playMatch(const MatchChoice& choice, std::uint64_t seed);

/// Plays so many matches, with one seed after the other, and prints how often each thing happened beside how often it
/// does in real cricket. Without a number of `workers` there is one for each core. False where a match failed.
bool playSeries(const MatchChoice& choice, std::uint64_t firstSeed, int matches, int workers);

}  // namespace app
