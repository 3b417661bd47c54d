#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// What the game writes, all below one data folder, and what the project brings, by path below `resources/`. Files that
/// belong together are changed within a `preferences::Together`.
namespace engine::files {

/// By the desktop's convention, unless another was set. Tests have one of their own.
const std::filesystem::path& dataFolder();
/// Closes the preferences of the old folder first.
void setDataFolder(std::filesystem::path folder);

/// None where it is missing, unreadable or longer than `mostBytes`.
std::optional<std::string> read(const std::filesystem::path& path, std::uintmax_t mostBytes = UINTMAX_MAX);
/// Replaces the whole file: a failure or a power cut leaves the old one. The folder must exist, except the data folder.
bool write(const std::filesystem::path& path, std::string_view content);
/// Readable and writable by the user alone.
bool writePrivate(const std::filesystem::path& path, std::string_view content);
bool exists(const std::filesystem::path& path);
bool remove(const std::filesystem::path& path);
/// Replaces what has the new name already. False where there is no such file.
bool rename(const std::filesystem::path& path, const std::filesystem::path& newPath);
/// Renames a damaged file out of the way, for whoever wants to look into it, and logs that. A substitute takes its
/// place at the same moment. False where either fails; what could not be set aside stays, and must not be replaced.
bool setAside(const std::filesystem::path& path, const std::filesystem::path& substitute = {});
/// Makes any text safe as a file name: all but letters, digits, "_" and "-" is percent-encoded.
std::string safeName(std::string_view text);

/// Paths such as "screens/game_hud.xml"; what the build has baked is found under the same paths.
std::optional<std::string> resource(std::string_view path);
/// Where a resource stands; an empty path where there is none.
std::filesystem::path resourcePath(std::string_view path);
/// The paths of all resources below a folder that end so, in alphabetical order.
std::vector<std::string> resources(std::string_view folder, std::string_view ending = {});

/// Finds the resources of a folder outside the project, too; those of the project win.
void addResources(const std::filesystem::path& folder);
void removeResources(const std::filesystem::path& folder);

}  // namespace engine::files
