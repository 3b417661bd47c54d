#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/json.hpp"

/// Saves one record to one file and loads it back. A file names the type of its record and carries a checksum: a
/// foreign one counts as absent, a damaged one is also set aside.
class MyBinary {
 public:
  /// False after any failure, and then the old file is whole.
  template <class Record>
  static bool Save(const std::filesystem::path& path, const Record& record) {
    return save(path, typeid(Record).name(), engine::json::write(record));
  }
  template <class Record>
  static std::optional<Record> Load(const std::filesystem::path& path) {
    const auto text = load(path, typeid(Record).name());
    return text ? engine::json::read<Record>(*text) : std::nullopt;
  }

 private:
  static bool save(const std::filesystem::path& path, std::string_view type, const std::string& text);
  static std::optional<std::string> load(const std::filesystem::path& path, std::string_view type);
};
