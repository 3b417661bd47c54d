#pragma once

#include <string>

/// Remembers on which days a player has opened the calendar of daily rewards, by the server's time. Stored on the
/// device.
namespace daily_visits {

/// True on the day of the first call for this player. There is no reward on that day.
bool isFirstDay(const std::string& user);

/// True where a reward waits and the player has not opened the calendar today. This can become true while the game runs
/// overnight.
bool isAwaited(const std::string& user);

/// True where the last visit was on an earlier day.
bool isNewDay(const std::string& user);
void remember(const std::string& user);

/// True after `showAgain`, until the player has claimed the reward or closed the calendar: it then opens by itself.
bool opensCalendar(const std::string& user);
void showAgain(const std::string& user);
void answered(const std::string& user);

}  // namespace daily_visits
