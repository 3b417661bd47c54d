#pragma once

#include <filesystem>

namespace app {

/// The data folder of a run that keeps nothing: it is empty at first, and goes with this.
class ScratchFolder {
 public:
  ScratchFolder();
  ~ScratchFolder();
  ScratchFolder(const ScratchFolder&) = delete;
  ScratchFolder& operator=(const ScratchFolder&) = delete;

 private:
  std::filesystem::path folder_;
};

}  // namespace app
