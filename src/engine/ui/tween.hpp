#pragma once

#include <string_view>

#include "engine/routine.hpp"
#include "engine/ui/widget.hpp"

namespace engine::ui {

/// Plays a small movement of the theme's table ("slideUp", "fadeIn", "pop"...) on a widget, in real time, so that it
/// goes on while the game is paused. The widget ends in its laid out place, unless the movement leads away from there.
RoutineHandle play(Widget& widget, std::string_view movement, float delay = 0);
/// Shows it and plays, or plays and then hides it.
void showWith(Widget& widget, std::string_view movement);
void hideWith(Widget& widget, std::string_view movement);

}  // namespace engine::ui
