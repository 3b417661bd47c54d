#pragma once

#include <string>
#include <string_view>

/// Small settings by key, kept in memory and written to the data folder within a second: a kill loses nothing older. A
/// value of another kind than the one asked for answers the fallback.
namespace engine::preferences {

std::string getText(std::string_view key, std::string_view fallback = {});
int getInt(std::string_view key, int fallback = 0);
float getFloat(std::string_view key, float fallback = 0);

void set(std::string_view key, std::string_view text);
void set(std::string_view key, int value);
void set(std::string_view key, float value);

bool has(std::string_view key);
void remove(std::string_view key);
void removeAll();

/// Saves several changes as one: a killed game keeps either all of them or none. While an object of this class lives,
/// changes of preferences and files are collected, though readers see them already. Its end writes them all at once and
/// waits for the disk:
///
///     const preferences::Together together;
///     profile.UpdateWallet(price, false);              // a preference
///     MyBinary::Save(path, "cards", cards);            // a file
///     SaveMode::DeleteSavedMatchKeys(key);             // a file that is deleted
///
/// They can be nested, and only the end of the outermost one writes. None may live longer than the frame in which it
/// was created. Changes that the disk refuses are tried again until they succeed.
class Together {
 public:
  Together();
  ~Together();
  Together(const Together&) = delete;
  Together& operator=(const Together&) = delete;
};

/// While an object of this class lives, the end of a `Together` does not wait for the disk. For the start of a game,
/// when nothing can be won yet. A killed game still keeps all of a group or none. The end of the last one waits until
/// everything is saved.
class Patience {
 public:
  Patience();
  ~Patience();
  Patience(const Patience&) = delete;
  Patience& operator=(const Patience&) = delete;
};

/// Waits until everything is on the disk, except within a `Together`.
void flush();
/// Locks the data folder and reads it. False where another game has it open, and then all the rest here throws. Throws
/// `FolderClosed`, which tells the player why, where the folder holds files that this user may not open.
bool open();
/// Writes all remaining changes and unlocks the data folder. The next use of the preferences opens the folder that is
/// set by then.
void close();

}  // namespace engine::preferences
