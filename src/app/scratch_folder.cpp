#include "app/scratch_folder.hpp"

#include <cstdlib>
#include <stdexcept>
#include <string>

#include "engine/files.hpp"
#include "engine/preferences.hpp"

namespace app {

ScratchFolder::ScratchFolder() {
  std::error_code gone;  // TMPDIR may name the folder of a login that has ended
  const std::filesystem::path given = std::filesystem::temp_directory_path(gone);
  std::string name = (gone ? "/tmp" : given) / "cricket-XXXXXX";
  if (!::mkdtemp(name.data())) throw std::runtime_error("Nothing can be written to " + name);
  engine::files::setDataFolder(folder_ = name);
}

ScratchFolder::~ScratchFolder() {
  engine::preferences::flush();
  std::error_code ignored;
  std::filesystem::remove_all(folder_, ignored);
}

}  // namespace app
