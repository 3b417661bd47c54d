#pragma once

#include <string>
#include <string_view>

#include "engine/event.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"
#include "teams/database_records.hpp"

/// Loads the player database when the game starts. A file in the data folder replaces the built-in one.
class ServerDataConfigPlayers : public engine::Single<ServerDataConfigPlayers> {
 public:
  /// True once the database has been read.
  static inline engine::PerGame<bool> TransactionComplete = false;
  static inline int _curVersion = 0;
  static inline std::string persistentDataPath;

  PlayerDatabase robj_pal;

  /// Reads the database. Where the file in the data folder cannot be read, the built-in one is used.
  void load();

 private:
  void wake() override;
};

/// Loads the team database, and builds players and sides once both databases are there.
class ServerDataConfigTeams : public engine::Single<ServerDataConfigTeams> {
 public:
  using CreateCaptionsMD = engine::Event<>;

  /// True once players, sides, the user's changes and looks are ready. The main menu waits for it.
  static inline engine::PerGame<bool> serverDataLoadingComplete = false;
  static inline std::string persistentDataPathTeam;
  /// The text of the built-in database. Empty until it has been needed.
  static inline std::string teamDataResources;

  TeamDatabase robj;
  /// Raised once, when players and sides are ready.
  CreateCaptionsMD onCreateCaptainsMd;

  /// Loads both databases now instead of in the background. Does nothing where they are loaded already.
  static void loadNow();
  /// Reads the database from this text. Does nothing where the text is no database, or where a database has already
  /// been read and waits for the players.
  void deserializeFromString(std::string_view str);
  /// Reads the database from `teamDataResources`.
  void GetResponseCallback() { deserializeFromString(teamDataResources); }

 private:
  void wake() override;
  void update() override;
  void load();
  void setUp();

  bool canInitialise = false;
};
