#pragma once

#include "engine/routine.hpp"

namespace engine {
class Object;
}

/// Turns the dial of a countdown for six seconds, by `TimerSpeed` degrees in each hundredth of a second.
engine::Routine turnDial(engine::Object& TimerRect, float TimerSpeed = 1.8f);
