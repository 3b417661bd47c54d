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

/// Waits until everything is on the disk.
void flush();

}  // namespace engine::preferences
