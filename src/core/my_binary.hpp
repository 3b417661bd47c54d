#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/json.hpp"

/// Saves one record to one file and loads it back. The file also holds a checksum and a name for this kind of record,
/// which the caller chooses. A second copy lies beside it and is used where the first is damaged or missing. `Load`
/// finds nothing where the file has another name inside, or where both copies are damaged; a damaged file is renamed
/// and kept.
///
///     MyBinary::Save(path, "tours", tours);
///     auto tours = MyBinary::Load<Tours>(path, "tours");
class MyBinary {
 public:
  /// Returns false after a failure. The old file is then unchanged; if only its copy could not be written, the new file
  /// stands.
  template <class Record>
  static bool Save(const std::filesystem::path& path, std::string_view name, const Record& record) {
    return save(path, name, engine::json::write(record));
  }
  template <class Record>
  static std::optional<Record> Load(const std::filesystem::path& path, std::string_view name) {
    const auto text = load(path, name);
    return text ? engine::json::read<Record>(*text) : std::nullopt;
  }
  /// Save and load a text in a format of its own instead of a record. `LoadText` also reads files of older games, which
  /// hold the bare text.
  static bool SaveText(const std::filesystem::path& path, std::string_view name, const std::string& text) {
    return save(path, name, text);
  }
  static std::optional<std::string> LoadText(const std::filesystem::path& path, std::string_view name);

  static bool Exists(const std::filesystem::path& path);
  static void Remove(const std::filesystem::path& path);
  /// Returns false where there is no such file.
  static bool Rename(const std::filesystem::path& path, const std::filesystem::path& newPath);
  /// Renames a file that is undamaged but makes no sense, so that it is kept and no longer read.
  static void SetAside(const std::filesystem::path& path);

 private:
  static bool save(const std::filesystem::path& path, std::string_view name, const std::string& text);
  static std::optional<std::string> load(const std::filesystem::path& path, std::string_view name);
};
