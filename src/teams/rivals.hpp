#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"

/// An invented player of the game. Such rivals take part where no server connects real people.
struct Rival {
  /// The player's name, at most 16 letters.
  std::string name;
  /// The country's code, which is also the name of its flag.
  std::string country;
  /// The name of the picture: its sprite is "profile pics/" + `picture`.
  std::string picture;

  FIELDS(name, country, picture)
};

/// About three hundred rivals with different names, always in the same order. `tools/make_players.py` invents them.
const std::vector<Rival>& allRivals();
