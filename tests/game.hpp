#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <string_view>

#include "core/build_settings.hpp"
#include "engine/end_game.hpp"
#include "engine/files.hpp"
#include "engine/scene.hpp"
#include "new_match.hpp"
#include "shell/game_services.hpp"
#include "teams/server_data_config.hpp"

/// A fresh game: an empty data folder, a player of its own, and all that lives beside the scenes. It ends with the
/// test.
struct Game : testing::Test {
  Game() {
    GameServices::ensure();
    engine::runFrame();  // the player is known
  }
};

/// What a deployment has in its own settings, until the next game begins.
inline void deploy(std::string_view settings) {
  const auto file = engine::files::dataFolder() / "settings.json";
  engine::files::write(file, settings);
  setenv("CRICKET_SETTINGS", file.c_str(), 1);
  BuildSettings::read();
  unsetenv("CRICKET_SETTINGS");
}

/// The player closes the game and opens it again on the same device. What it needs comes up within the next frames.
inline void reopenGame() {
  const std::string scene = engine::sceneName();
  engine::endGame();
  engine::Object& root = engine::openEmptyScene(scene).root();
  (new engine::Object("gameServices", &root))->add<GameServices>();
}

/// The same, until it is ready to play; false if it never is.
inline bool restartGame() {
  reopenGame();
  GameServices::ensure();  // no splash screen waits for the sides here
  engine::runFrame();
  return ServerDataConfigTeams::serverDataLoadingComplete;
}
