#pragma once

#include <string_view>

#include "engine/ui/widget.hpp"

namespace engine::ui {

/// Plays a small movement of the theme's table ("slideUp", "fadeIn", "pop"...) on a widget, in real time, so that it
/// goes on while the game is paused. It ends the one before.
void play(Widget& widget, std::string_view movement, float delay = 0);
/// Plays one that leads away, and then hides the widget.
void hideWith(Widget& widget, std::string_view movement);
bool isLeaving(const Widget& widget);
/// Puts the widget back to its laid out place.
void endMovement(Widget& widget);

/// Advances all movements by one frame. Called by `step`.
void stepMovements();

}  // namespace engine::ui
