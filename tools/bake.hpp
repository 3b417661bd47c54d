#pragma once

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <string>
#include <thread>
#include <vector>

/// Shared by the tools that make figures, grounds and sounds while the game is built.
namespace bake {

inline std::filesystem::path target;
/// True once something could not be made or written. It fails the build.
inline std::atomic<bool> failed = false;

/// The path for a file of this kind and name. Its folder is made if it is missing.
inline std::string place(const char* kind, const std::string& name, const char* ending) {
  const auto path = target / kind / (name + ending);
  std::filesystem::create_directories(path.parent_path());
  return path.string();
}

inline void onAllCores(const std::vector<std::function<void()>>& jobs) {
  std::atomic<std::size_t> next = 0;
  const auto work = [&] {
    for (std::size_t job; (job = next++) < jobs.size();) {
      try {
        jobs[job]();
      } catch (const std::exception& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
        failed = true;
      }
    }
  };
  std::vector<std::jthread> workers;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) workers.emplace_back(work);
}

}  // namespace bake
