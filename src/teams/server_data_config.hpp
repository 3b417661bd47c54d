#pragma once

#include <string>
#include <string_view>

#include "engine/event.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"
#include "teams/database_records.hpp"

/// Loads the player database at the start of the game. A file in the data folder takes the place of the built-in one.
class ServerDataConfigPlayers : public engine::Single<ServerDataConfigPlayers> {
 public:
  /// The database has been read.
  static inline engine::PerGame<bool> TransactionComplete = false;
  static inline int _curVersion = 0;
  static inline std::string persistentDataPath;

  PlayerDatabase robj_pal;

  /// A file that cannot be read gives way to the built-in database.
  void load();

 private:
  void wake() override;
  engine::Routine loadAtStart();
};

/// Loads the team database, and builds all registries once both are there.
class ServerDataConfigTeams : public engine::Single<ServerDataConfigTeams> {
 public:
  using CreateCaptionsMD = engine::Event<>;

  /// Players, sides, edits and looks are ready: the main menu may open.
  static inline engine::PerGame<bool> serverDataLoadingComplete = false;
  static inline std::string persistentDataPathTeam;
  /// The built-in text, once it was needed.
  static inline std::string teamDataResources;

  TeamDatabase robj;
  /// Raised once, when the registries are built.
  CreateCaptionsMD onCreateCaptainsMd;

  /// Everything at once, unless it is there already.
  static void loadNow();
  /// Takes this text as the database, unless it is none or another one already waits to be used.
  void deserializeFromString(std::string_view str);
  /// The same with `teamDataResources`.
  void GetResponseCallback();

 private:
  void wake() override;
  void update() override;
  engine::Routine loadAtStart();
  void load();
  void setUp();

  bool canInitialise = false;
};
