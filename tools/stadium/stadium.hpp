#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/graphics/mesh.hpp"

// Jobs that make the files of this tool, which have the names under which the game loads them. They may run side by
// side.
using Jobs = std::vector<std::function<void()>>;
void addGround(Jobs& jobs);  // grass, rope, stumps
void addSheets(Jobs& jobs);  // the materials around the grass
void addStands(Jobs& jobs);  // stands, roofs and pavilions
void addSurroundings(Jobs& jobs);
void addPitches(Jobs& jobs);  // the three pitches, painted from above

void keep(const std::string& name, const engine::Mesh& mesh);
void keep(const std::string& name, const engine::Texture& texture);
