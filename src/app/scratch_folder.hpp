#pragma once

#include <filesystem>

namespace app {

/// A data folder for one run that keeps nothing. It is empty at first, and deleted with this object.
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
