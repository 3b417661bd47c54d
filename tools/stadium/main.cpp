// Makes the grounds from the tables beside this file.
//
//     bake_stadiums FOLDER      writes FOLDER/meshes/... and FOLDER/textures/...

#include <cstdio>

#include "../bake.hpp"
#include "engine/graphics/texture.hpp"
#include "stadium.hpp"

void keep(const std::string& name, const engine::Mesh& mesh) {
  if (!engine::writeMesh(bake::place("meshes", name, ".mesh"), mesh)) bake::failed = true;
}

void keep(const std::string& name, const engine::Texture& texture) {
  if (!engine::writePng(bake::place("textures", name, ".png"), texture)) bake::failed = true;
}

int main(int argc, char** argv) {
  if (argc != 2) {
    std::fputs("bake_stadiums FOLDER\n", stderr);
    return 2;
  }
  bake::target = argv[1];
  Jobs jobs;
  addGround(jobs), addPitches(jobs), addSheets(jobs), addStands(jobs), addSurroundings(jobs);
  bake::onAllCores(jobs);
  return bake::failed ? 1 : 0;
}
