#pragma once

#include "engine/json.hpp"

struct AppConfig;

/// The door through which a configuration from outside comes in.
struct ConfigChanges {
  /// Merges what `changes` names into `config`, in place. What would break the game is skipped or brought within its
  /// bounds, so that readers of the configuration check nothing.
  static void merge(engine::json::Value changes, AppConfig& config);

  /// The records that come with the game: those of the mode table, the tournaments, series, ads and stadiums.
  static void putBuiltInRecords(AppConfig& config);
};
