#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "contests/campaigns.hpp"
#include "contests/cash_league_contest_handler.hpp"
#include "contests/contest_records.hpp"

/// A board that adds up what the contests of a period have brought. A row of `kBoards` is all that sets one apart; what
/// shows it has widgets whose names begin with its own.
struct Board {
  std::string_view name, prizeTitle, noTimeLeft, refreshKey;
  int campaignID;
  /// Its periods, as the server sends them, and as they are kept.
  std::vector<CampaignContest> CashLeagueCampaignData::* sent;
  CashLeagueContestHandler::Contests CashLeagueContestHandler::* contests;
  std::shared_ptr<CashLeagueLeaderboard> WeeklyMonthlyLeaderBoard::* places;

  /// The one that is running; null where none is.
  CashLeagueContestHandler::Contest current() const;
  /// As it was fetched last.
  std::shared_ptr<CashLeagueLeaderboard>& leaderboard() const;
  const std::vector<LeaderboardDataItem>& rows() const;

  // Seconds of game time.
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
