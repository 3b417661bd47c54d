#include "app/scratch_folder.hpp"

#include <unistd.h>

#include <cstdlib>
#include <stdexcept>
#include <string>

#include "engine/files.hpp"
#include "engine/preferences.hpp"

namespace app {

ScratchFolder::ScratchFolder() {
  std::error_code gone;  // TMPDIR may name the folder of a login that has ended, or of another user
  std::filesystem::path in = std::filesystem::temp_directory_path(gone);
  if (gone || ::access(in.c_str(), W_OK) != 0) in = "/tmp";
  std::string name = in / "cricket-XXXXXX";
  if (!::mkdtemp(name.data())) throw std::runtime_error("Nothing can be written to " + name);
  engine::files::setDataFolder(folder_ = name);
}

ScratchFolder::~ScratchFolder() {
  engine::preferences::flush();
  std::error_code ignored;
  std::filesystem::remove_all(folder_, ignored);
}

}  // namespace app
