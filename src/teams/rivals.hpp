#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"

/// Somebody who plays the game elsewhere. He is invented, and stands in where no server brings real people together.
struct Rival {
  /// As he calls himself, of 16 letters at most.
  std::string name;
  /// The code of a side, as its flag has it.
  std::string country;
  /// The sprite "profile pics/" + this.
  std::string picture;

  FIELDS(name, country, picture)
};

/// Some three hundred, no two of the same name, always in the same order. `tools/make_players.py` invents them.
const std::vector<Rival>& allRivals();
