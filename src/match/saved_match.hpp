#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/record_log.hpp"

/// The file of an unfinished match. It begins with the match's set-up; every ball adds itself and the little that it
/// changed. A match can be resumed exactly when its file reads.
class SavedMatch {
 public:
  explicit SavedMatch(std::string_view key);

  static bool exists(std::string_view key);

  const std::string key;
  /// Of the game that wrote it; empty where the file holds no match.
  std::string version() const;
  std::vector<std::string> summary() const;

  /// Adds what has happened since the last call. The first call of a match that was not restored begins the file anew.
  void write(const std::vector<std::string>& summary);

  // Both throw where the file holds no match.
  void restoreSetUp();
  /// The players must stand on the field.
  void restorePlay();
  void erase() { log_.erase(); }

 private:
  engine::RecordLog log_;
  bool begun_ = false;
  std::size_t ballsWritten_ = 0;
  /// What was last written of each of the 22 players.
  std::array<std::string, 22> players_;
};
