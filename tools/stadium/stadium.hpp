#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/graphics/mesh.hpp"

// Everything that is made here, by the names under which the game asks for it. The jobs may run side by side.
using Jobs = std::vector<std::function<void()>>;
void addGround(Jobs& jobs);  // grass, rope, stumps
void addSheets(Jobs& jobs);  // what all around the grass is made of
void addStands(Jobs& jobs);  // stands, roofs and pavilions
void addSurroundings(Jobs& jobs);
void addPitches(Jobs& jobs);  // the three pitches, painted from above

void keep(const std::string& name, const engine::Mesh& mesh);
void keep(const std::string& name, const engine::Texture& texture);
