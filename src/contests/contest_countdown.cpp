#include "contests/contest_countdown.hpp"

#include <fmt/format.h>

#include "engine/dates.hpp"

namespace {

struct Span {
  explicit Span(std::int64_t ticks) {
    const std::int64_t all = ticks / engine::dates::kTicksPerSecond;
    days = all / 86400;
    hours = all / 3600 % 24;
    minutes = all / 60 % 60;
    seconds = all % 60;
  }
  std::int64_t days, hours, minutes, seconds;
};

}  // namespace

std::string timeLeftInWords(std::int64_t ticks) {
  const Span left(ticks);
  if (left.days > 0)
    return fmt::format("{}{}{}{}", left.days, left.days == 1 ? " DAY " : " DAYS ", left.hours,
                       left.hours <= 1 ? " HR" : " HRS ");
  if (left.hours > 0)
    return fmt::format("{}{}{}{}", left.hours, left.hours == 1 ? " HR " : " HRS ", left.minutes,
                       left.minutes <= 1 ? " MIN" : " MINS");
  const std::string seconds = fmt::format("{}{}", left.seconds, left.seconds == 1 ? " SEC" : " SECS");
  return left.minutes > 0 ? fmt::format("{}{}{}", left.minutes, left.minutes == 1 ? " MIN " : " MINS ", seconds)
                          : seconds;
}

std::string timeLeftInShort(std::int64_t ticks) {
  const Span left(ticks);
  if (left.days > 0) return fmt::format("{}D {}H", left.days, left.hours);
  if (left.hours > 0) return fmt::format("{}H {}M", left.hours, left.minutes);
  if (left.minutes > 0) return fmt::format("{}M {}S", left.minutes, left.seconds);
  return fmt::format("{}S", left.seconds);
}

float untilTextChanges(std::int64_t ticks) {
  const Span left(ticks);
  if (left.days > 0) return static_cast<float>(left.minutes * 60 + left.seconds + 1);
  return left.hours > 0 ? static_cast<float>(left.seconds + 1) : 1.0f;
}
