#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Dates as 100-nanosecond ticks since the start of year 1, as `engine::time` tells them.
namespace engine::dates {

inline constexpr std::int64_t kTicksPerSecond = 10'000'000;
inline constexpr std::int64_t kTicksPerMinute = 60 * kTicksPerSecond;
inline constexpr std::int64_t kTicksPerDay = 86'400 * kTicksPerSecond;
inline constexpr std::int64_t kUnixEpoch = 621'355'968'000'000'000;

struct Date {
  int year = 1;
  int month = 1;
  int day = 1;
  int hour = 0;
  int minute = 0;
  int second = 0;
  int millisecond = 0;
};

std::int64_t ticks(const Date& date);
Date date(std::int64_t ticks);
/// The day of the week; 0 is Sunday.
int dayOfWeek(std::int64_t ticks);

inline constexpr double toUnix(std::int64_t ticks) { return double(ticks - kUnixEpoch) / double(kTicksPerSecond); }

/// Patterns are made of yyyy yy MMMM MMM MM M dddd ddd dd d HH H hh h mm m ss s fff tt; other letters stand for
/// themselves inside '...'. Names are English.
std::string format(std::int64_t ticks, std::string_view pattern);
/// Reads a date by such a pattern. None unless the whole text fits and the date exists.
std::optional<std::int64_t> parse(std::string_view text, std::string_view pattern);

}  // namespace engine::dates
