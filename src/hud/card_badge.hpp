#pragma once

#include <string>

#include "engine/ui/widget.hpp"

class Player;
class Team;

/// Returns the marks behind a player's name: " (C)" for the side's captain, " (W)" for its keeper, both, or nothing.
std::string marksOf(const Player& player, const Team& side);

/// Returns the colour behind a side's flag: white, or in a realtime match the colour of the person who plays the side.
engine::ui::Colour colourBehindFlag(const Team& side);

/// Shows the kind and the level of a player's card. Hides the badge outside the card mode.
void showCardBadge(const Player& player, engine::ui::Widget& background, engine::ui::Image& cardType,
                   engine::ui::Text& level);
