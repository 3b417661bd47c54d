#pragma once

#include <functional>

#include "engine/routine.hpp"

/// Counts from one number to another within a second of game time. `show` gets the number of each frame, and `to` last.
engine::Routine countUp(int from, int to, std::function<void(int)> show);
