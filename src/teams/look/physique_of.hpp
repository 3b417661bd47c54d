#pragma once

#include "engine/animation/physique.hpp"
#include "teams/player_info.hpp"

/// The build of a cricketer, by what he does and by his height and chest, with a little of his own. It is the same
/// whenever he is seen. Its size is against a man of 1.80 m.
engine::Physique physiqueOf(const Kova::Core::Common::PlayerInfo& man);
