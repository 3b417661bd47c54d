#include "contests/contest_records.hpp"

#include <algorithm>

#include "engine/dates.hpp"

constexpr std::string_view kWirePattern = "yyyy-MM-dd'T'HH:mm:ss'Z'";

/// Servers also leave out the zone, name another one, as in "+05:30", or add fractions of a second.
std::int64_t contestTime(const std::string& text) {
  constexpr std::size_t kToSecond = 19;
  const auto time = engine::dates::parse(text.substr(0, kToSecond), "yyyy-MM-dd'T'HH:mm:ss");
  std::string_view zone = std::string_view(text).substr(std::min(text.size(), kToSecond));
  if (zone.starts_with('.')) zone.remove_prefix(std::min(zone.find_first_not_of("0123456789", 1), zone.size()));
  if (!time || zone.empty() || zone == "Z") return time.value_or(0);
  const auto ahead = engine::dates::parse(zone.substr(1), "HH:mm");
  if (!ahead || (zone[0] != '+' && zone[0] != '-')) return 0;
  return zone[0] == '+' ? *time - *ahead : *time + *ahead;
}
std::string contestTimeText(std::int64_t ticks) { return engine::dates::format(ticks, kWirePattern); }

std::shared_ptr<CashLeagueLeaderboard> emptyBoard() {
  auto board = std::make_shared<CashLeagueLeaderboard>();
  board->Result.emplace().payload.emplace();
  return board;
}
