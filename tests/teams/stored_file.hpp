#pragma once

#include "engine/files.hpp"

/// A file in the data folder, as an earlier run of the game has left it.
struct StoredFile {
  explicit StoredFile(const std::filesystem::path& name) : path(engine::files::dataFolder() / name) {}
  void write(std::string_view text) const { engine::files::write(path, text); }

  std::filesystem::path path;
};
