#pragma once

#include <string>

/// On which days a player was here, by the server's time. The calendar of bonuses goes by it; it is kept on the device.
namespace daily_visits {

/// There is no bonus yet on the day of the first call.
bool isFirstDay(const std::string& user);

/// He has not been at the calendar today, and there is something for him: he may have left the game open overnight.
bool isAwaited(const std::string& user);

/// A day has begun since the last visit.
bool isNewDay(const std::string& user);
void remember(const std::string& user);

/// True once after each `showAgain`: the calendar opens by itself.
bool opensCalendar(const std::string& user);
void showAgain(const std::string& user);

}  // namespace daily_visits
