// Makes the cricketers' meshes and faces from the tables beside this file.
//
//     bake_figures FOLDER      writes FOLDER/meshes/... and FOLDER/textures/...

#include <cstdio>
#include <filesystem>

#include "engine/log.hpp"
#include "figure.hpp"

namespace {

std::filesystem::path target;
bool failed = false;

std::string place(const char* kind, const std::string& name, const char* ending) {
  const auto path = target / kind / (name + ending);
  std::filesystem::create_directories(path.parent_path());
  return path.string();
}

}  // namespace

void keep(const std::string& name, const clay::Mesh& mesh) {
  failed |= !engine::writeMesh(place("meshes", name, ".mesh"), mesh);
  std::printf("%-28s %6d triangles\n", name.c_str(), mesh.triangleCount());
}

void keep(const std::string& name, const engine::Texture& texture) {
  failed |= !engine::writePng(place("textures", name, ".png"), texture);
}

// Nothing goes to a graphics card here.
engine::GpuCopy::~GpuCopy() = default;

int main(int argc, char** argv) {
  if (argc != 2) {
    std::fputs("bake_figures FOLDER\n", stderr);
    return 2;
  }
  target = argv[1];
  bakeBody();
  bakeHeads();
  bakeGear();
  return failed ? 1 : 0;
}
