#pragma once

#include "engine/files.hpp"
#include "engine/scene.hpp"
#include "teams/server_data_config.hpp"
#include "teams/team_services.hpp"

/// Players, sides and edits come up anew from their files.
inline bool restartTeams() {
  if (TeamServices::instance) TeamServices::instance->object.destroy();
  engine::runFrame();
  TeamServices::ensure();
  return ServerDataConfigTeams::serverDataLoadingComplete;
}

/// A file of the data folder that is gone again after the test, with all that was read from it.
struct StoredFile {
  explicit StoredFile(const std::filesystem::path& name) : path(engine::files::dataFolder() / name) {}
  ~StoredFile() {
    engine::files::remove(path);
    restartTeams();
  }
  void write(std::string_view text) const { engine::files::write(path, text); }

  std::filesystem::path path;
};
