#pragma once

#include <cstdint>
#include <string>

/// How long a contest is still open, in the words of its lists: "2 DAYS 5 HRS ", "59 SECS".
std::string timeLeftInWords(std::int64_t ticks);
/// The same for a campaign's tile: "2D 5H".
std::string timeLeftInShort(std::int64_t ticks);
/// Seconds until these texts read otherwise.
float untilTextChanges(std::int64_t ticks);
