#pragma once

#include <optional>
#include <string_view>

#include "engine/maths.hpp"

/// Registers the kits of `resources/data/kits.txt`, and the gear, as textures. Each one is painted when it is first
/// worn.
void registerKits();
/// The ending for the name of a side's second kit. The opponent wears that kit where a side plays against itself.
inline constexpr std::string_view kSecondKit = "_2";
/// The colour that the supporters of a side wear. Nothing for a side without a kit.
std::optional<engine::vec3> shirtColour(std::string_view teamId);
