#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/json.hpp"

// What the contest server answers about contests. What it says of money is in wallet/wallet_records.hpp.

/// Every answer is one of these, with a payload of its own. `success` without a payload is no answer.
template <class Payload>
struct ContestReply {
  struct Answer {
    bool success = false;
    std::string errorMsg;
    int errorCode = 0;
    std::optional<Payload> payload;
    FIELDS(success, errorMsg, errorCode, payload)
  };
  std::optional<Answer> Result;
  FIELDS(Result)
};

/// Ticks of a time on the wire, which is ISO 8601 in UTC; 0 where it is none.
std::int64_t contestTime(const std::string& text);
std::string contestTimeText(std::int64_t ticks);

// The login.

/// Kept in memory for the rest of the run, and nowhere else.
struct LoginZCLProfileData {
  std::string userID, googleplayProfileID, googleplayProfileName, googleplayProfileEmail;
  /// The wallet has a PIN.
  bool walletPinStatus = false;
  std::string pinrecoveryEmail;
  // Whole rupees.
  int walletCurrentBalance = 0, walletAllTimeBalance = 0;
  int ticketsAllTimeBalance = 0, ticketsCurrentBalance = 0;
  int totalReferralWinningCash = 0;
  std::string access_token, referCode;
  bool isLockingEnabled = false;
  FIELDS(userID, googleplayProfileID, googleplayProfileName, googleplayProfileEmail, walletPinStatus, pinrecoveryEmail,
         walletCurrentBalance, walletAllTimeBalance, ticketsAllTimeBalance, ticketsCurrentBalance,
         totalReferralWinningCash, access_token, referCode, isLockingEnabled)
};
using CLUserProfile = ContestReply<LoginZCLProfileData>;

/// Who signs in, as the game services know him.
struct UserDataForLogin {
  std::string googleplayProfileID, googleplayProfileName, googleplayProfileEmail, googleResponseData;
};

struct LockingSystemPayload {
  bool isLockingEnabled = false;
  FIELDS(isLockingEnabled)
};
using LockingStatusResult = ContestReply<LockingSystemPayload>;

struct AccessCodePayload {
  std::string zclAccessCode;
  FIELDS(zclAccessCode)
};
using AccessCodeResult = ContestReply<AccessCodePayload>;

// Campaigns.

/// What the campaign lists share with the reply that they were made from.
struct LiveActiveContest {
  struct ContestInfo {
    std::string TnC, info;
    FIELDS(TnC, info)
  };
  /// The match to play. Sides by their short names.
  struct ContestRules {
    int overs = 0;
    std::string yourTeam, oppoTeam;
    int availableWickets = 0;
    std::string difficulty;
    FIELDS(overs, yourTeam, oppoTeam, availableWickets, difficulty)

    ContestRules() = default;
    ContestRules(std::string yours, std::string theirs) : yourTeam(std::move(yours)), oppoTeam(std::move(theirs)) {}
  };
  struct UserStats {
    int userRank = 0, userBestScore = 0;
    FIELDS(userRank, userBestScore)

    UserStats() = default;
    UserStats(int rank, int best) : userRank(rank), userBestScore(best) {}
  };

  /// Whether it was open when this was made.
  bool isContestActive = false;
  /// `CampaignID`, or one of the two that add up a month and a week.
  int campaignID = 0;
  int contestID = 0;
  std::string contestName, campaignName, campaignMode, campaignRules, leaderboardID;
  int maxParticipants = 0, entryFee = 0;
  /// `ContestActiveStatus`: what the server says, then the state under which it is filed.
  std::string status;
  // Ticks.
  std::int64_t startDateTime = 0, endDateTime = 0;
  int totalWinnings = 0;
  std::string rewardType, feeTypeID;
  std::shared_ptr<ContestInfo> contestInfo;
  /// "1 : 500"
  std::vector<std::string> winningsPerRank;
  /// Never null. Without overs there is nothing to play: the server has sent none.
  std::shared_ptr<ContestRules> contestRules = std::make_shared<ContestRules>();
  std::shared_ptr<UserStats> userStats;

  /// By the device's clock.
  std::string GetStatus() const;
  /// When the places are final: half an hour after the end, since innings that were under way then still count.
  std::int64_t resultAt() const;
};

/// One contest on the wire.
struct CampaignContest {
  int campaignID = 0;
  std::string campaignName, campaignMode, campaignRules;
  int contestID = 0;
  std::string contestName, leaderboardID;
  int maxParticipants = 0, entryFee = 0;
  std::string status, startDateTime, endDateTime;
  int totalWinnings = 0;
  std::string rewardType, feeTypeID;
  std::shared_ptr<LiveActiveContest::ContestInfo> contestInfo;
  std::vector<std::string> winningsPerRank;
  std::shared_ptr<LiveActiveContest::ContestRules> contestRules;
  std::shared_ptr<LiveActiveContest::UserStats> userStats;
  FIELDS(campaignID, campaignName, campaignMode, campaignRules, contestID, contestName, leaderboardID, maxParticipants,
         entryFee, status, startDateTime, endDateTime, totalWinnings, rewardType, feeTypeID, contestInfo,
         winningsPerRank, contestRules, userStats)
};

/// The rule of each campaign in one line.
struct CampaignInfoText {
  std::string BATTINGMAESTRO = "SCORE\nTHE HIGHEST NUMBER OF RUNS IN A MATCH";
  std::string SUPERSIX = "SCORE\nTHE HIGHEST NUMBER OF 6s IN A MATCH";
  std::string SUPERFOUR = "SCORE\nTHE HIGHEST NUMBER OF 4s IN A MATCH";
  std::string SUPERSINGLE = "SCORE\nTHE HIGHEST NUMBER OF SINGLES(1s) IN A MATCH";
  std::string ULTIMATEPARTNERSHIP = "SCORE\nTHE HIGHEST NUMBER OF PARTNERSHIP RUNS IN A MATCH";
  std::string WEEKLY, MONTHLY;
  FIELDS(BATTINGMAESTRO, SUPERSIX, SUPERFOUR, SUPERSINGLE, ULTIMATEPARTNERSHIP, WEEKLY, MONTHLY)
};

struct CashLeagueCampaignData {
  std::vector<CampaignContest> ActiveCampaigns, upcomingCampaigns, weekelyCampaigns, monthlyCampaigns,
      pendingResultCampaigns, declaredResultCampaigns;
  /// "Won : 100", for the week and the month.
  std::vector<std::string> aggregationPoint;
  CampaignInfoText campaignInfoText;
  FIELDS(ActiveCampaigns, upcomingCampaigns, weekelyCampaigns, monthlyCampaigns, pendingResultCampaigns,
         declaredResultCampaigns, aggregationPoint, campaignInfoText)
};
struct CashLeagueAllCampaignData {
  CashLeagueCampaignData allCampaignsData;
  FIELDS(allCampaignsData)
};
using CashLeagueCampaignResult = ContestReply<CashLeagueAllCampaignData>;

// Boards, and what is posted to them.

struct LeaderboardDataItem {
  std::string rank, name;
  int score = 0, point = 0;
  FIELDS(rank, name, score, point)
};
/// The player and his neighbours: the one above, himself, the one below.
struct LeaderboardUserData {
  int rank = 0;
  std::string name;
  int score = 0, point = 0;
  /// Rupees
  int winningAmount = 0;
  FIELDS(rank, name, score, point, winningAmount)
};
struct CashLeagueLeaderboardData {
  std::vector<LeaderboardDataItem> leaderboardData;
  std::vector<LeaderboardUserData> leaderboardUserData;
  FIELDS(leaderboardData, leaderboardUserData)
};
using CashLeagueLeaderboard = ContestReply<CashLeagueLeaderboardData>;
/// A board without rows, for the time before its answer.
std::shared_ptr<CashLeagueLeaderboard> emptyBoard();

struct WeeklyMonthlyLeaderBoard {
  std::shared_ptr<CashLeagueLeaderboard> weeklyLeaderboard = emptyBoard();
  std::shared_ptr<CashLeagueLeaderboard> monthlyLeaderboard = emptyBoard();
};

/// One delivery as the server wants it.
struct CashLeagueInningData {
  int runScore = 0;
  bool reachedBoundary = false;
  /// The struck ball touched the ground before the boundary: a four.
  bool hasBounced = false;
  int scoreTillThisDelivery = 0;
  bool isWicket = false;
  FIELDS(runScore, reachedBoundary, hasBounced, scoreTillThisDelivery, isWicket)
};
/// The contest's board after the post.
using CashLeagueScorePost = ContestReply<CashLeagueLeaderboardData>;

// Prizes.

struct RewardInfo {
  std::string contestName;
  int campaignID = 0, contestID = 0;
  int winningAmount = 0;
  std::string leaderboardId;
  LiveActiveContest::UserStats stats;
  FIELDS(contestName, campaignID, contestID, winningAmount, leaderboardId, stats)
};
struct UserRewardList {
  std::vector<RewardInfo> rewardInfo;
  int walletCurrentBalance = 0, walletAllTimeBalance = 0, totalReferralWinningCash = 0;
  FIELDS(rewardInfo, walletCurrentBalance, walletAllTimeBalance, totalReferralWinningCash)
};
using UserContestRewardRoot = ContestReply<UserRewardList>;

struct UpdateUserContestReward {
  std::string status;
  int lastContestViewedId = 0;
  FIELDS(status, lastContestViewedId)
};
using UpdateUserContestRewardRoot = ContestReply<UpdateUserContestReward>;

struct HallOfFame {
  std::string googleplayProfileID, googleplayProfileName;
  /// Rupees, as text.
  std::string walletAllTimeBalance;
  FIELDS(googleplayProfileID, googleplayProfileName, walletAllTimeBalance)
};
struct UserStatsHOF {
  std::string name, walletAllTimeBalance;
  /// 0 without one.
  int rank = 0;
  FIELDS(name, walletAllTimeBalance, rank)
};
struct CashLeagueHallOfFameData {
  /// The best first.
  std::vector<HallOfFame> fameHistory;
  UserStatsHOF userStats;
  FIELDS(fameHistory, userStats)
};
using CashLeagueHallOfFame = ContestReply<CashLeagueHallOfFameData>;
