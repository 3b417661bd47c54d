#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "teams/database_records.hpp"

/// Loads the player database at the start of the game. A file in the data folder takes the place of the built-in one.
class ServerDataConfigPlayers : public engine::Component {
 public:
  static engine::Ref<ServerDataConfigPlayers> instance;
  /// The database has been read.
  static inline bool TransactionComplete = false;
  static inline int _curVersion = 0;

  PlayerDatabase robj_pal;

  /// A file that cannot be read gives way to the built-in database.
  void load();

 private:
  void wake() override;
  engine::Routine loadAtStart();
};

/// Loads the team database, and builds all registries once both are there.
class ServerDataConfigTeams : public engine::Component {
 public:
  static engine::Ref<ServerDataConfigTeams> instance;
  /// Players, sides, edits and looks are ready: the main menu may open.
  static inline bool serverDataLoadingComplete = false;

  TeamDatabase robj;

  /// Everything at once, unless it is there already.
  static void loadNow();

 private:
  void wake() override;
  void update() override;
  engine::Routine loadAtStart();
  void load();
  void setUp();

  bool canInitialise = false;
};
