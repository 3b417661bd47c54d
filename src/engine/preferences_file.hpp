#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <variant>

#include "engine/waiting_files.hpp"

namespace engine::preferences {

using Value = std::variant<std::string, int, float>;
using Values = std::map<std::string, Value, std::less<>>;
/// By key; none where one was removed.
using Changes = std::map<std::string, std::optional<Value>>;

/// Another game has the data folder open.
struct FolderInUse : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// A file of the data folder is closed to this user. To the game it would be a missing one, and be written anew.
struct FolderClosed : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// The database of the preferences, and the lock on its folder. What changes together is one transaction in it, files
/// of the game among the values, and a copy of it helps on the day on which it is damaged.
class PreferencesFile {
 public:
  /// Reads the values, and lets files wait that a kill has kept from their places. Throws where another game has the
  /// folder open, or another user's files lie in it.
  PreferencesFile(std::filesystem::path folder, Values& values);
  ~PreferencesFile();

  const std::filesystem::path folder;

  /// There is no whole file yet: the next write must have all values.
  bool isNew() const { return !database_; }
  /// All of it or nothing. Files are only written down, so that no kill can part them from the rest. False where the
  /// disk refuses.
  bool write(const Changes& changes, const files::waiting::Changes& files);
  /// Then they go to their places. Where the disk refuses that, all is to be written again.
  bool place(const files::waiting::Changes& files);
  /// Of the file as it is now.
  void keepCopy() const;

 private:
  class Database;
  struct Lock {
    explicit Lock(const std::filesystem::path& folder);
    ~Lock();
    int folder;
  };

  std::filesystem::path file() const { return folder / "preferences.db"; }
  std::filesystem::path copy() const { return folder / "preferences.copy.db"; }
  void refuseClosedFiles() const;
  bool isGone() const;
  bool replace(const Changes& all, const files::waiting::Changes& files);

  const Lock lock_;
  std::unique_ptr<Database> database_;
};

}  // namespace engine::preferences
