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

/// What belongs together is kept together. While one lives, changes of preferences and of files only collect, and
/// whoever reads sees them; its end writes all of them at once and waits for the disk. However the game is killed, it
/// finds all of them again or none:
///
///     const preferences::Together together;
///     profile.UpdateWallet(price, false);              // a preference
///     MyBinary::Save(path, "cards", cards);            // a file
///     SaveMode::DeleteSavedMatchKeys(key);             // a file that goes
///
/// They nest, and the outermost counts. None may outlive the frame that it began in. What the disk refuses is tried
/// again until it takes it.
class Together {
 public:
  Together();
  ~Together();
  Together(const Together&) = delete;
  Together& operator=(const Together&) = delete;
};

/// For the start of a game, before anything can be won: while one lives, the end of a `Together` waits for no disk. A
/// kill still finds all of it or none. The end of the last one waits until all is kept.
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
/// Writes what is still to be written, and unlocks the data folder. The next use opens the folder of that moment.
void close();

}  // namespace engine::preferences
