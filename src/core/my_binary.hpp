#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/json.hpp"

/// Saves one record to one file and loads it back. A file carries the name that
/// the caller gives its kind of record, and a checksum, and has a copy beside
/// it: where one of the two is damaged or missing, the other one counts. A
/// foreign one counts as absent, and so does a damaged one without a copy,
/// which is also set aside.
///
///     MyBinary::Save(path, "tours", tours);
///     auto tours = MyBinary::Load<Tours>(path, "tours");
class MyBinary {
 public:
  /// False after any failure, and then the old file is whole.
  template <class Record>
  static bool Save(const std::filesystem::path& path, std::string_view name, const Record& record) {
    return save(path, name, engine::json::write(record));
  }
  template <class Record>
  static std::optional<Record> Load(const std::filesystem::path& path, std::string_view name) {
    const auto text = load(path, name);
    return text ? engine::json::read<Record>(*text) : std::nullopt;
  }
  /// The same for a text with a form of its own. One that an older game wrote without a name is read as it stands.
  static bool SaveText(const std::filesystem::path& path, std::string_view name, const std::string& text) {
    return save(path, name, text);
  }
  static std::optional<std::string> LoadText(const std::filesystem::path& path, std::string_view name);

  static bool Exists(const std::filesystem::path& path);
  static void Remove(const std::filesystem::path& path);
  /// False where there is no such file.
  static bool Rename(const std::filesystem::path& path, const std::filesystem::path& newPath);
  /// For one that is as it was written, and still makes no sense.
  static void SetAside(const std::filesystem::path& path);

 private:
  static bool save(const std::filesystem::path& path, std::string_view name, const std::string& text);
  static std::optional<std::string> load(const std::filesystem::path& path, std::string_view name);
};
