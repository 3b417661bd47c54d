#include "contests/boards.hpp"

#include <algorithm>
#include <limits>

#include "contests/cash_league_api_handler.hpp"
#include "engine/look_up.hpp"
#include "engine/preferences.hpp"
#include "engine/time.hpp"

namespace {

CashLeagueContestHandler& handler() { return *CashLeagueContestHandler::instance; }
std::string keyOf(const Board& board) { return std::string(board.refreshKey) + handler().profile().userID; }

}  // namespace

CashLeagueContestHandler::Contest Board::current() const {
  const auto isRunning = [now = engine::time::utcTicks()](const auto& contest) { return now < contest->endDateTime; };
  return engine::lookUpIf(handler().*contests, isRunning);
}

std::shared_ptr<CashLeagueLeaderboard>& Board::leaderboard() const {
  return contestClient().weeklyMonthlyLeaderBoard.*places;
}

float Board::loadedAt() const { return engine::preferences::getFloat(keyOf(*this), std::numeric_limits<float>::max()); }
void Board::setLoadedAt(float seconds) const { engine::preferences::set(keyOf(*this), seconds); }

bool isSum(int campaignID) { return std::ranges::count(kBoards, campaignID, &Board::campaignID) > 0; }
