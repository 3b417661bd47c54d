#pragma once

#include <cstdint>
#include <string>

namespace app {

/// Realtime matches between two games that know each other only by their session: over the host of the settings, else
/// over a pair of sockets.
struct TwoDevices {
  /// 2 or 5
  int overs = 2;
  std::uint64_t firstSeed = 1;
  int matches = 1;
  /// So many at a time; 0: as many as there are cores for.
  int workers = 0;
  /// Prints what each device says and shows.
  bool isTraced = false;
  /// Where each device leaves a picture about so often, from that second on; empty: nowhere.
  std::string film;
  float from = 0, every = 0.5f;

  /// From the menu to the result somebody presses on each side whatever he can, and in every other match the line
  /// breaks. False where the two have seen different matches.
  bool play() const;
};

}  // namespace app
