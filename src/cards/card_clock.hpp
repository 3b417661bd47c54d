#pragma once

#include <cstdint>

/// The clock for everything that the card mode makes the player wait for. It follows the server's time. All values are
/// in ticks.
namespace card_clock {

std::int64_t now();
/// True while the server has been asked for its time and has not answered. Until then the device's own time may be
/// hours ahead.
bool isAwaited();
/// The end of a wait that lasts `wait` and was stored as `end`. If `end` is further away than a whole wait, it was set
/// by another clock: then the wait begins anew.
std::int64_t endOf(std::int64_t wait, std::int64_t end);
/// Rounds a span up to whole minutes, for showing it.
std::int64_t inWholeMinutes(std::int64_t span);

}  // namespace card_clock
