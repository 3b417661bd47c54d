#include "engine/files.hpp"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <sstream>

#include "engine/crypto.hpp"
#include "engine/log.hpp"
#include "engine/text.hpp"

namespace engine::files {

namespace fs = std::filesystem;

namespace {

fs::path folder;

fs::path usualFolder() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return fs::path(data) / "cricket";
  const char* home = std::getenv("HOME");
  return (home && *home ? fs::path(home) / ".local/share" : fs::temp_directory_path()) / "cricket";
}

/// True once all bytes are on the disk.
bool writeThrough(const fs::path& path, std::string_view content, int rights) {
  const int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, rights);
  if (file < 0) return false;
  bool good = ::fchmod(file, static_cast<mode_t>(rights)) == 0;  // one may have been left behind with others
  while (good && !content.empty()) {
    const ssize_t written = ::write(file, content.data(), content.size());
    good = written > 0;
    if (good) content.remove_prefix(static_cast<std::size_t>(written));
  }
  good = good && ::fsync(file) == 0;
  return ::close(file) == 0 && good;
}

bool replace(const fs::path& path, std::string_view content, int rights) {
  std::error_code error;
  if (path.parent_path() == dataFolder()) fs::create_directories(dataFolder(), error);
  const fs::path beside = path.string() + ".new";
  if (writeThrough(beside, content, rights)) {
    fs::rename(beside, path, error);
    if (!error) return true;
  }
  logError("Cannot write " + path.string());
  fs::remove(beside, error);
  return false;
}

std::vector<fs::path>& resourceFolders() {
  static std::vector<fs::path> all = {fs::path(SOURCE_FOLDER) / "resources", fs::path(BUILD_FOLDER) / "resources"};
  return all;
}

}  // namespace

const fs::path& dataFolder() {
  if (folder.empty()) folder = usualFolder();
  return folder;
}

void setDataFolder(fs::path path) { folder = std::move(path); }

std::optional<std::string> read(const fs::path& path) {
  std::error_code error;
  if (!fs::is_regular_file(path, error)) return std::nullopt;
  std::ifstream file(path, std::ios::binary);
  std::ostringstream content;
  content << file.rdbuf();
  return file ? std::optional(std::move(content).str()) : std::nullopt;
}

bool write(const fs::path& path, std::string_view content) { return replace(path, content, 0644); }
bool writePrivate(const fs::path& path, std::string_view content) { return replace(path, content, 0600); }

bool exists(const fs::path& path) {
  std::error_code error;
  return fs::exists(path, error);
}

bool remove(const fs::path& path) {
  std::error_code error;
  return fs::remove(path, error);
}

void setAside(const fs::path& path) {
  fs::path aside;
  for (int number = 1; files::exists(aside = path.string() + ".damaged" + std::to_string(number));) ++number;
  std::error_code error;
  fs::rename(path, aside, error);
  logError(path.string() + " is damaged; it was " +
           (error ? "left there" : "set aside as " + aside.filename().string()));
}

std::string safeName(std::string_view text) {
  constexpr std::size_t kLongest = 120;  // a file system takes 255, with all that stands around the name
  const std::string name = text::replaced(text::replaced(text::percentEncoded(text), ".", "%2E"), "~", "%7E");
  return name.size() <= kLongest ? name : name.substr(0, 40) + "~" + crypto::hex(crypto::sha256(text));
}

fs::path resourcePath(std::string_view path) {
  const fs::path relative = fs::path(path).lexically_normal();
  if (relative.empty() || relative.is_absolute() || *relative.begin() == "..") return {};
  for (const fs::path& at : resourceFolders())
    if (files::exists(at / relative)) return at / relative;
  return {};
}

std::optional<std::string> resource(std::string_view path) { return read(resourcePath(path)); }

std::vector<std::string> resources(std::string_view below, std::string_view ending) {
  std::vector<std::string> found;
  for (const fs::path& at : resourceFolders()) {
    std::error_code error;
    for (const auto& entry : fs::recursive_directory_iterator(at / below, error))
      if (entry.is_regular_file() && entry.path().string().ends_with(ending))
        found.push_back(entry.path().lexically_relative(at).string());
  }
  std::ranges::sort(found);
  found.erase(std::unique(found.begin(), found.end()), found.end());
  return found;
}

void addResources(const fs::path& path) { resourceFolders().push_back(path); }
void removeResources(const fs::path& path) { std::erase(resourceFolders(), path); }

}  // namespace engine::files
