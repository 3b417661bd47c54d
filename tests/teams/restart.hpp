#pragma once

#include "engine/files.hpp"
#include "engine/scene.hpp"
#include "teams/server_data_config.hpp"
#include "teams/team_services.hpp"

/// Players, sides and edits come up anew from their files, frame by frame, as at the start of the game.
inline bool restartTeams() {
  if (TeamServices::instance) TeamServices::instance->object.destroy();
  engine::runFrame();
  (new engine::Object("TeamServices", &engine::currentScene().root()))->add<TeamServices>();
  return engine::runUntil([] { return ServerDataConfigTeams::serverDataLoadingComplete; }, 10);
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
