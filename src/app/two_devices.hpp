#pragma once

#include <cstdint>
#include <string>

namespace app {

/// Plays realtime matches between two copies of the game, to test that both show the same match. They talk over the
/// server named in the settings, or else over a pair of sockets.
struct TwoDevices {
  /// The length of a match: 2 or 5 overs.
  int overs = 2;
  std::uint64_t firstSeed = 1;
  int matches = 1;
  /// The number of matches at a time; 0 means as many as the cores allow.
  int workers = 0;
  /// True to print what each device sends and shows.
  bool isTraced = false;
  /// A folder where each device saves a picture every `every` seconds, starting at second `from`. Empty: no pictures.
  std::string film;
  float from = 0, every = 0.5f;

  /// Plays all matches, from the menu to the result. On each device a robot presses whatever it can. In every other
  /// match the connection breaks. Returns false where the two devices have shown different matches.
  bool play() const;
};

}  // namespace app
