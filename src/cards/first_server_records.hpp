#pragma once

#include <vector>

#include "cards/card_records.hpp"
#include "cards/dashboard/pvp_leader_board_screen.hpp"
#include "cards/energy_system_handler.hpp"
#include "core/bag_kinds.hpp"
#include "core/player/user_profile.hpp"
#include "core/player/wallet.hpp"
#include "core/requests/web_request.hpp"
#include "engine/json.hpp"
#include "score/rules/bowling_sequence.hpp"

/// The records that the card mode's first server answered with. They are kept to read such answers. Today's server
/// sends less, in the records of `card_records.hpp`.
namespace first_server {

// The data with which the game begins.

struct PvpWallet {
  int coins = 0;
  FIELDS(coins)
};
struct Metadata {
  EnergySystem energySystem;
  engine::json::Text currentLeagueName;
  bool isDailyBonusAvailable = false, isReferralBonusAvailable = false, isAnyCardSetCompleted = false;
  PvpWallet wallet;
  FIELDS(energySystem, currentLeagueName, isDailyBonusAvailable, isReferralBonusAvailable, isAnyCardSetCompleted,
         wallet)
};
struct BowlingSequenceArray {
  std::vector<BowlingSession> bowlingSessions;
  FIELDS(bowlingSessions)
};
struct PvpMatchConfig {
  int mmWaitTime = 0;
  engine::json::Text matchId;
  std::vector<int> maxOversPerBowler, allowedOvers;
  int defaultModeIndex = 0, mode = 0;
  engine::json::Text difficulty;
  std::vector<BowlingSequenceArray> bowlingSequenceArray;
  FIELDS(mmWaitTime, matchId, maxOversPerBowler, allowedOvers, defaultModeIndex, mode, difficulty, bowlingSequenceArray)
};
struct GameData {
  UserProfile userProfile;
  Metadata metadata;
  Strategy strategy;
  PvpMatchConfig pvpMatchConfig;
  FIELDS(userProfile, metadata, strategy, pvpMatchConfig)
};

struct LeaderboardData {
  LeaderboardInfo leaderboardInfo;
  FIELDS(leaderboardInfo)
};
struct PvpLoaderBoardElementData {
  Status status;
  engine::json::Value data;
  FIELDS(status, data)
};
struct PvpLeaderBoardInfo {
  PvpLoaderBoardElementData payload;
  FIELDS(payload)
};

// Matches.

struct PvpMatch {
  int noOfOvers = 0, noOfWickets = 0;
  engine::json::Text difficulty, result, matchId;
  FIELDS(noOfOvers, noOfWickets, difficulty, result, matchId)
};
struct MatchReward {
  int coins = 0, stars = 0;
  CricketBagIds bagDrop = CricketBagIds::none;
  FIELDS(coins, stars, bagDrop)
};
struct LeagueReward {
  bool isAvailable = false;
  engine::json::Text leagueName;
  Reward reward;
  FIELDS(isAvailable, leagueName, reward)
};
struct MatchResultResponse {
  bool isRewardAvalable = false;
  /// "win", "lost" or "tie"
  engine::json::Text matchResult;
  Wallet wallet;
  MatchReward matchReward;
  LeagueReward leagueReward;
  FIELDS(isRewardAvalable, matchResult, wallet, matchReward, leagueReward)
};
struct PvpMatchResultResponseData {
  PvpMatchResultResponseDataReward matchResultResponse;
  FIELDS(matchResultResponse)
};
struct PvpMatchResultResponseStatusAndData {
  Status status;
  engine::json::Value data;
  FIELDS(status, data)
};
struct PvpMatchResultResponse {
  PvpMatchResultResponseStatusAndData payload;
  FIELDS(payload)
};

// Rewards that the player gets as a present.

struct BonusCards {
  bool isAvailable = false;
  std::vector<Card> cards;
  FIELDS(isAvailable, cards)
};
struct PvpBagResponseWalletData {
  int coins = 0, tickets = 0;
  FIELDS(coins, tickets)
};
struct ReferralRewardInfo {
  int coins = 0, bagToBeUnlocked = 0;
  engine::json::Text unlockedBagName;
  FIELDS(coins, bagToBeUnlocked, unlockedBagName)
};
struct ReferralInfo {
  engine::json::Text referId;
  ReferralRewardInfo referralRewardInfo;
  FIELDS(referId, referralRewardInfo)
};

}  // namespace first_server
