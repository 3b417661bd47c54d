#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/dates.hpp"

struct CashLeagueInningData;

/// The campaigns, each with its own rule for a score.
struct CampaignID {
  static constexpr int BATTINGMAESTRO_ID = 1, SUPERSIX_ID = 2, SUPERFOUR_ID = 3, SUPERSINGLE_ID = 4,
                       ULTIMATEPARTNERSHIP_ID = 5;
  /// These add up what the five have brought.
  static constexpr int MONTHLY_ID = 11, WEEKLY_ID = 12;
};

struct CampaignName {
  static constexpr std::string_view BATTINGMAESTRO = "BATTING MAESTRO", SUPERSIX = "6's KING",
                                    SUPERFOUR = "4's FOREVER", SUPERSINGLE = "1's SINGLE CHAMPION",
                                    ULTIMATEPARTNERSHIP = "ULTIMATE PARTNERSHIP";
  // For the analytics.
  static constexpr std::string_view EVT_BATTINGMAESTRO = "Batting_Maestro", EVT_SUPERSIX = "6s_King",
                                    EVT_SUPERFOUR = "4s_Forever", EVT_SUPERSINGLE = "1s_Champion",
                                    EVT_ULTIMATEPARTNERSHIP = "Ultimate_Partnership";

  static std::string_view GetName(int campaignID);
  static std::string_view GetCampaignInfoEventName(int campaignID);
};

struct ContestActiveStatus {
  static constexpr std::string_view ACTIVECONTEST = "Active", UPCOMINGCONTEST = "Upcoming", WEEKLYCONTEST = "Upcoming",
                                    MONTHLYCONTEST = "Upcoming", EXPIRED_PENDING = "Pending",
                                    EXPIRED_DECLARED = "Declared";
};

/// From a contest's end to its result, in ticks.
inline constexpr std::int64_t kUntilResult = 30 * engine::dates::kTicksPerMinute;

/// What an innings is worth in a campaign: the one count for posts, for rivals and for the result screen.
int campaignScore(int campaignID, const std::vector<CashLeagueInningData>& innings);
/// " RUNS"; a score of 0 or 1 takes the singular. Empty for the campaigns that add up.
std::string_view campaignUnit(int campaignID, int score);
