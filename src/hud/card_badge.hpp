#pragma once

#include <string>

#include "engine/ui/widget.hpp"

class Player;
class Team;

/// After the name of a side's captain and keeper: " (C)", " (W)" or both.
std::string marksOf(const Player& player, const Team& side);

/// White, but in a realtime match the colour of him who plays the side.
engine::ui::Colour colourBehindFlag(const Team& side);

/// In the card mode: the kind and the level of a player's card. Hidden in all others.
void showCardBadge(const Player& player, engine::ui::Widget& background, engine::ui::Image& cardType,
                   engine::ui::Text& level);
