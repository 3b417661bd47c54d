// Makes the grounds from the tables beside this file.
//
//     bake_stadiums FOLDER      writes FOLDER/meshes/... and FOLDER/textures/...

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "engine/graphics/texture.hpp"
#include "stadium.hpp"

namespace {

std::filesystem::path target;
std::atomic<bool> failed = false;

std::string place(const char* kind, const std::string& name, const char* ending) {
  const auto path = target / kind / (name + ending);
  std::filesystem::create_directories(path.parent_path());
  return path.string();
}

}  // namespace

void keep(const std::string& name, const engine::Mesh& mesh) {
  if (!engine::writeMesh(place("meshes", name, ".mesh"), mesh)) failed = true;
}

void keep(const std::string& name, const engine::Texture& texture) {
  if (!engine::writePng(place("textures", name, ".png"), texture)) failed = true;
}

int main(int argc, char** argv) {
  if (argc != 2) {
    std::fputs("bake_stadiums FOLDER\n", stderr);
    return 2;
  }
  target = argv[1];
  Jobs jobs;
  addGround(jobs), addPitches(jobs), addSheets(jobs), addStands(jobs), addSurroundings(jobs);
  std::atomic<std::size_t> next = 0;
  std::vector<std::jthread> workers;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    workers.emplace_back([&] {
      for (std::size_t job; (job = next++) < jobs.size();) jobs[job]();
    });
  workers.clear();
  return failed ? 1 : 0;
}
