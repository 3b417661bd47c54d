#include "contests/contest_records.hpp"

#include "engine/dates.hpp"

constexpr std::string_view kWirePattern = "yyyy-MM-dd'T'HH:mm:ss'Z'";

std::int64_t contestTime(const std::string& text) { return engine::dates::parse(text, kWirePattern).value_or(0); }
std::string contestTimeText(std::int64_t ticks) { return engine::dates::format(ticks, kWirePattern); }

std::shared_ptr<CashLeagueLeaderboard> emptyBoard() {
  auto board = std::make_shared<CashLeagueLeaderboard>();
  board->Result.emplace().payload.emplace();
  return board;
}
