#include "contests/wallet/wallet_texts.hpp"

#include <algorithm>

#include "contests/contest_records.hpp"
#include "engine/dates.hpp"
#include "engine/time.hpp"

namespace {

std::string written(std::int64_t local, std::string_view pattern) {
  return local == 0 ? "N/A" : engine::dates::format(local, pattern);
}

}  // namespace

std::int64_t localTimeOf(const std::string& wire) {
  const std::int64_t utc = contestTime(wire);
  const std::int64_t now = engine::time::utcTicks();  // read first, or midnight could fall on the day before
  return utc == 0 ? 0 : utc + engine::time::localTicks() - now;
}

std::string dayText(std::int64_t local) { return written(local, "dd/MM/yyyy"); }
std::string dayAndTimeText(std::int64_t local) { return written(local, "dd/MM/yyyy HH:mm:ss"); }

std::string timeSince(std::int64_t local) {
  const std::int64_t seconds =
      std::max<std::int64_t>(engine::time::localTicks() - local, 0) / engine::dates::kTicksPerSecond;
  const auto part = [](std::int64_t value, const char* unit) { return std::to_string(value) + unit; };
  const std::int64_t minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
  if (days > 0) return part(days, " D ") + part(hours % 24, " H ");
  if (hours > 0) return part(hours, " H ") + part(minutes % 60, " MIN ");
  if (minutes > 0) return part(minutes, " MIN ") + part(seconds % 60, "  SEC ");
  return part(seconds, " SEC ");
}
