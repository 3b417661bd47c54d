#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "contests/campaigns.hpp"
#include "contests/cash_league_contest_handler.hpp"
#include "contests/contest_records.hpp"

/// A board that adds up the player's points from all contests of a week or a month. `kBoards` has one row for each. The
/// widgets that show a board have names that begin with the board's `name`.
struct Board {
  std::string_view name, prizeTitle, noTimeLeft, refreshKey;
  int campaignID;
  /// The members that hold its weeks or months, in the server's reply and in the handler's lists, and its places.
  std::vector<CampaignContest> CashLeagueCampaignData::* sent;
  CashLeagueContestHandler::Contests CashLeagueContestHandler::* contests;
  std::shared_ptr<CashLeagueLeaderboard> WeeklyMonthlyLeaderBoard::* places;

  /// The week or month that is running; null where there is none.
  CashLeagueContestHandler::Contest current() const;
  /// The places as they were fetched last.
  std::shared_ptr<CashLeagueLeaderboard>& leaderboard() const;
  const std::vector<LeaderboardDataItem>& rows() const { return leaderboard()->Result->payload->leaderboardData; }

  // When the places were fetched, in seconds of game time.
  float loadedAt() const;
  void setLoadedAt(float seconds) const;

  std::string widget(std::string_view part) const { return std::string(name) + std::string(part); }
};

inline constexpr std::array kBoards{
    Board{"weekly", "WEEKLY PRIZE BREAKUP", "0 DAY: 0 HRS", "WeeklyLeaderboardRefreshTime_", CampaignID::WEEKLY_ID,
          &CashLeagueCampaignData::weekelyCampaigns, &CashLeagueContestHandler::liveWeeklyContestList,
          &WeeklyMonthlyLeaderBoard::weeklyLeaderboard},
    Board{"monthly", "MONTHLY PRIZE BREAKUP", "0 DAY : 0 HRS", "MonthlyLeaderboardRefreshTime_12_",
          CampaignID::MONTHLY_ID, &CashLeagueCampaignData::monthlyCampaigns,
          &CashLeagueContestHandler::liveMonthlyContestList, &WeeklyMonthlyLeaderBoard::monthlyLeaderboard},
};

/// True for the id of a week or a month, whose board adds up points.
bool isSum(int campaignID);
