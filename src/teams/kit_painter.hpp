#pragma once

#include <optional>
#include <string_view>

#include "engine/maths.hpp"

/// Makes the kits of `resources/data/kits.txt` and the gear known as textures; each is painted when it is first worn.
void registerKits();
/// Behind the name of a side's kit: the one that its opponent wears where both are the same side.
inline constexpr std::string_view kSecondKit = "_2";
/// What the followers of a side wear, whichever of its teams plays; none for a side without a kit.
std::optional<engine::vec3> shirtColour(std::string_view teamId);
