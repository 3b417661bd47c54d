#include "engine/dates.hpp"

#include <array>
#include <chrono>

#include "engine/text.hpp"

namespace engine::dates {

namespace {

constexpr std::array<std::string_view, 12> kMonths = {"January",   "February", "March",    "April",
                                                      "May",       "June",     "July",     "August",
                                                      "September", "October",  "November", "December"};
constexpr std::array<std::string_view, 7> kDays = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                   "Thursday", "Friday", "Saturday"};

std::chrono::sys_days dayOf(std::int64_t ticks) {
  std::int64_t days = ticks / kTicksPerDay;
  if (ticks % kTicksPerDay < 0) --days;
  return std::chrono::sys_days(std::chrono::days(days - kUnixEpoch / kTicksPerDay));
}

/// One element of a pattern: "dd", or a letter that stands for itself.
struct Piece {
  char letter;
  int count;  // 0 for a literal
};
std::vector<Piece> pieces(std::string_view pattern) {
  std::vector<Piece> found;
  bool quoted = false;
  for (const char c : pattern) {
    if (c == '\'')
      quoted = !quoted;
    else if (quoted || std::string_view("yMdHhmsft").find(c) == std::string_view::npos)
      found.push_back({c, 0});
    else if (!found.empty() && found.back().count && found.back().letter == c)
      ++found.back().count;
    else
      found.push_back({c, 1});
  }
  return found;
}

template <std::size_t size>
bool takeName(std::string_view& text, const std::array<std::string_view, size>& names, bool whole, int& index) {
  for (std::size_t i = 0; i < size; ++i) {
    const std::string_view name = whole ? names[i] : names[i].substr(0, 3);
    if (text::lower(text.substr(0, name.size())) != text::lower(name)) continue;
    text.remove_prefix(name.size());
    index = static_cast<int>(i);
    return true;
  }
  return false;
}

bool takeDigits(std::string_view& text, int least, int most, int& value) {
  int digits = 0;
  value = 0;
  for (; digits < most && !text.empty() && text[0] >= '0' && text[0] <= '9'; ++digits) {
    value = value * 10 + text[0] - '0';
    text.remove_prefix(1);
  }
  return digits >= least;
}

}  // namespace

std::int64_t ticks(const Date& d) {
  const std::chrono::year_month_day day{std::chrono::year(d.year), std::chrono::month(static_cast<unsigned>(d.month)),
                                        std::chrono::day(static_cast<unsigned>(d.day))};
  const std::int64_t days = std::chrono::sys_days(day).time_since_epoch().count() + kUnixEpoch / kTicksPerDay;
  return days * kTicksPerDay + (d.hour * 3600LL + d.minute * 60 + d.second) * kTicksPerSecond +
         d.millisecond * 10'000LL;
}

Date date(std::int64_t ticks) {
  const std::chrono::year_month_day day(dayOf(ticks));
  const std::int64_t rest = (ticks % kTicksPerDay + kTicksPerDay) % kTicksPerDay;
  const int second = static_cast<int>(rest / kTicksPerSecond);
  return {int(day.year()),
          static_cast<int>(unsigned(day.month())),
          static_cast<int>(unsigned(day.day())),
          second / 3600,
          second / 60 % 60,
          second % 60,
          static_cast<int>(rest / 10'000 % 1000)};
}

int dayOfWeek(std::int64_t ticks) { return static_cast<int>(std::chrono::weekday(dayOf(ticks)).c_encoding()); }

std::string format(std::int64_t ticks, std::string_view pattern) {
  const Date d = date(ticks);
  const auto name = [](const auto& names, int index, int count) {
    return names[static_cast<std::size_t>(index)].substr(0, count == 3 ? 3 : std::string_view::npos);
  };
  std::string text;
  for (const auto [letter, count] : pieces(pattern)) {
    if (!count)
      text += letter;
    else if (letter == 'M' && count > 2)
      text += name(kMonths, d.month - 1, count);
    else if (letter == 'd' && count > 2)
      text += name(kDays, dayOfWeek(ticks), count);
    else if (letter == 't')
      text += std::string_view(d.hour < 12 ? "AM" : "PM").substr(0, static_cast<std::size_t>(count));
    else if (letter == 'f')
      text += text::padded(d.millisecond, 3).substr(0, static_cast<std::size_t>(count));
    else
      text += text::padded(letter == 'y'   ? d.year % (count > 2 ? 10'000 : 100)
                           : letter == 'M' ? d.month
                           : letter == 'd' ? d.day
                           : letter == 'H' ? d.hour
                           : letter == 'h' ? (d.hour + 11) % 12 + 1
                           : letter == 'm' ? d.minute
                                           : d.second,
                           count);
  }
  return text;
}

std::optional<std::int64_t> parse(std::string_view text, std::string_view pattern) {
  Date d;
  int weekday = -1;
  int half = -1;  // 0 before noon, 1 after
  bool twelveHours = false;
  for (const auto [letter, count] : pieces(pattern)) {
    if (!count) {
      if (text.empty() || text[0] != letter) return std::nullopt;
      text.remove_prefix(1);
      continue;
    }
    // A single letter takes one digit or two, a doubled one exactly two.
    const int least = count;
    const int most = std::max(count, 2);
    bool good = true;
    switch (letter) {
      case 'y':
        good = takeDigits(text, least, most, d.year);
        if (count <= 2) d.year += d.year < 50 ? 2000 : 1900;
        break;
      case 'M':
        good = count > 2 ? takeName(text, kMonths, count > 3, d.month) : takeDigits(text, least, most, d.month);
        if (count > 2) ++d.month;
        break;
      case 'd':
        good = count > 2 ? takeName(text, kDays, count > 3, weekday) : takeDigits(text, least, most, d.day);
        break;
      case 'h':
        twelveHours = true;
        [[fallthrough]];
      case 'H':
        good = takeDigits(text, least, most, d.hour);
        break;
      case 'm':
        good = takeDigits(text, least, most, d.minute);
        break;
      case 's':
        good = takeDigits(text, least, most, d.second);
        break;
      case 'f':
        good = takeDigits(text, count, count, d.millisecond);
        for (int i = count; i < 3; ++i) d.millisecond *= 10;
        break;
      default:
        good = takeName(text, std::array<std::string_view, 2>{"AM", "PM"}, true, half);
    }
    if (!good) return std::nullopt;
  }
  const std::chrono::year_month_day day{std::chrono::year(d.year), std::chrono::month(static_cast<unsigned>(d.month)),
                                        std::chrono::day(static_cast<unsigned>(d.day))};
  const bool hourFits = twelveHours ? d.hour >= 1 && d.hour <= 12 : d.hour < 24;
  if (!text.empty() || d.year < 1 || !day.ok() || !hourFits || d.minute > 59 || d.second > 59) return std::nullopt;
  if (twelveHours) d.hour = d.hour % 12 + (half == 1 ? 12 : 0);
  const std::int64_t result = ticks(d);
  return weekday < 0 || weekday == dayOfWeek(result) ? std::optional(result) : std::nullopt;
}

}  // namespace engine::dates
