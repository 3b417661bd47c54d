#pragma once

#include "engine/ui/widget.hpp"

class Player;

/// In the card mode: the kind and the level of a player's card. Hidden in all others.
void showCardBadge(const Player& player, engine::ui::Widget& background, engine::ui::Image& cardType,
                   engine::ui::Text& level);
