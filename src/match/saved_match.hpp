#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/record_log.hpp"

/// The file of an unfinished match. Its first record is a base: the set-up, and all that had happened when the innings
/// began. Every ball adds itself and the little that it changed.
class SavedMatch {
 public:
  /// What a menu needs to know of a save.
  struct Label {
    /// Of the game that wrote it.
    std::string version;
    /// Empty where this game cannot make sense of the file.
    std::vector<std::string> summary;
  };
  /// None where no match is kept under the key.
  static std::optional<Label> labelOf(std::string_view key);
  /// Sides, rules and ground. Throws where the file holds no match.
  static void restoreSetUp(std::string_view key);
  static void remove(std::string_view key);
  /// False where there is none, or one under the new key.
  static bool rename(std::string_view key, std::string_view newKey);

  /// Opens the file to go on with what it holds.
  explicit SavedMatch(std::string_view key);

  const std::string key;

  /// Adds what has happened since the last call that the disk accepted.
  void write(const std::vector<std::string>& summary);
  /// Adds what the player has decided since: his field, a declaration. The match itself stays as the last call of
  /// `write` had it, for a resumed one goes on from the moment before its last ball was counted.
  void writeDecisions();
  /// Innings and figures. The players must stand on the field.
  void restorePlay();
  /// It is of no use after this.
  void erase() { log_.erase(); }

  /// How much of the match a file holds.
  struct Progress {
    int innings = -1;
    std::size_t balls = 0;
    /// The figures of each of the 22 players, as they were written.
    std::array<std::string, 22> players;
    /// Of the last record.
    std::vector<std::string> summary;
    std::string stand;
  };

 private:
  engine::RecordLog log_;
  Progress written_;
  /// The file is still as the last version left it; the next `write` makes it anew.
  bool isOfLastVersion_ = false;
};
