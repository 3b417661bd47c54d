#pragma once

#include <cstdint>

/// What the card mode makes the player wait for ends by the server's clock, and is compared with it. All in ticks.
namespace card_clock {

std::int64_t now();
/// The server has been asked for its time: until it answers, the device's may be hours ahead.
bool isAwaited();
/// When a wait ends that was to end at `end`. Further away than a whole wait it was only set by another clock: then it
/// is as if the wait began now.
std::int64_t endOf(std::int64_t wait, std::int64_t end);
/// As it is shown: a minute that has begun counts.
std::int64_t inWholeMinutes(std::int64_t span);

}  // namespace card_clock
