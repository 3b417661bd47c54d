#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>

/// Changes of files that are made but not in place yet. Only `preferences` holds them back: it writes them down with
/// its own, and then lets them go to their places. Whoever reads through `files` sees them at once.
namespace engine::files::waiting {

struct Change {
  /// None: the file goes.
  std::optional<std::string> content;
  bool isPrivate = false;
};
/// By the file's path below the data folder.
using Changes = std::map<std::string, std::shared_ptr<const Change>>;

/// From now on every change that this thread makes below the data folder waits, or none any more. One to a file that
/// waits already waits in any case.
void hold(bool begins);
/// Unless the file waits already.
void add(const std::string& name, Change change);
Changes all();
bool none();

/// Puts these in place, except what `placeNow` has taken. False where the disk refuses.
bool place(const std::filesystem::path& folder, const Changes& changes);
/// These wait no longer.
void strike(const Changes& changes);
/// Ends whoever writes what waits, before another data folder takes the place of the old one. `preferences` sets it.
inline void (*endWriter)() = [] {};
/// Puts a file's change in place ahead of the others, for one who writes the file in a way of his own.
bool placeNow(const std::filesystem::path& path);

}  // namespace engine::files::waiting
