#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/json.hpp"

/// Saves one record to one file and loads it back. A file carries the type of its record and a checksum, so that a
/// damaged or foreign one counts as absent.
class MyBinary {
 public:
  /// False after any failure, and then the old file is whole.
  template <class Record>
  static bool Save(const std::filesystem::path& path, const Record& record) {
    return save(path, typeName<Record>(), engine::json::write(record));
  }
  template <class Record>
  static std::optional<Record> Load(const std::filesystem::path& path) {
    const auto text = load(path, typeName<Record>());
    return text ? engine::json::read<Record>(*text) : std::nullopt;
  }

 private:
  template <class Record>
  static std::string_view typeName() {
    return __PRETTY_FUNCTION__;
  }
  static bool save(const std::filesystem::path& path, std::string_view type, const std::string& text);
  static std::optional<std::string> load(const std::filesystem::path& path, std::string_view type);
};
