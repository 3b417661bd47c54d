#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/player/user_profile.hpp"
#include "core/player/wallet.hpp"
#include "engine/json.hpp"
#include "teams/card.hpp"

// The records that the game and the card mode's server exchange. Their members are the keys in the messages, and stay
// as they are even where they are misspelt.

struct PvPCardType {
  static constexpr const char* common = "common";
  static constexpr const char* golden = "golden";
};
struct PvPBattingType {
  static constexpr const char* leftHandBatsman = "LHB";
  static constexpr const char* rightHandBatsman = "RHB";
};
struct PvPPlayerRole {
  static constexpr const char* Batsman = "BATSMAN";
  static constexpr const char* Bowler = "BOWLER";
  static constexpr const char* allRounder = "ALL_ROUNDER";
  static constexpr const char* wicketkeeper = "KEEPER";
};

struct CardCollection {
  std::vector<Card> cards;
  FIELDS(cards)
};

/// An eleven, as the registry's keys of its players.
struct Strategy {
  static constexpr std::size_t kEleven = 11;

  std::vector<std::string> bowlingOrder;
  /// As the server counts them.
  int teamSkillPoints = 0;
  /// In batting order.
  std::vector<std::string> team;
  std::vector<std::string> teamPlayerkeynames;
  engine::json::Text captain, keeper;
  FIELDS(bowlingOrder, teamSkillPoints, team, teamPlayerkeynames, captain, keeper)
  bool operator==(const Strategy&) const = default;

  /// True for eleven different names. Whether the registry knows them is not checked.
  bool isWhole() const;
};

// The player's own records.

struct PvpMetaData {
  engine::json::Text currentLeagueName;
  FIELDS(currentLeagueName)
};
struct NewPvpMatchConfig {
  int mmWaitTime = 0;
  engine::json::Text difficulty;
  int noOfOvers = 0, noOfWickets = 0;
  FIELDS(mmWaitTime, difficulty, noOfOvers, noOfWickets)
};
struct CardUpgradeInfo {
  /// What the player has after paying.
  Wallet wallet;
  Card card;
  FIELDS(wallet, card)
};

// Leagues.

struct League {
  engine::json::Text name;
  /// The stars that open the league, and the stars at which the player falls out of it.
  int promoteAt = 0, demoteAt = 0;
  int reward = 0, coinsPerMatch = 0;
  /// A text: what the player gets when he reaches this league.
  engine::json::Text cardsToBeUnlocked;
  int starsLose = 0, starsWin = 0, starsTie = 0;
  int energyToBeDeducted = 0;
  bool isUnlocked = false;
  FIELDS(name, promoteAt, demoteAt, reward, coinsPerMatch, cardsToBeUnlocked, starsLose, starsWin, starsTie,
         energyToBeDeducted, isUnlocked)
};
struct LeagueInfo {
  std::vector<League> leagues;
  engine::json::Text curentLeagueName;
  FIELDS(leagues, curentLeagueName)
};

struct PvpLeaderBoardElement {
  int stars = 0, rank = 0;
  engine::json::Text name, currentLeagueName;
  FIELDS(stars, rank, name, currentLeagueName)
};
struct PvpLeaderBoardData {
  PvpLeaderBoardElement self;
  std::vector<PvpLeaderBoardElement> leaderboard;
  FIELDS(self, leaderboard)
};

// Matches, and the data with which the game begins.

struct MatchMakingInfo {
  Strategy oppStrategy;
  /// In the order of `oppStrategy.team`.
  std::vector<Card> oppTeamCards;
  UserProfile oppProfile;
  /// The match's number, which its result repeats as `match_id`.
  int matchMakingId = 0;
  /// The opponent's picture: the sprite "profile pics/" + this.
  engine::json::Text oppPicture;
  FIELDS(oppStrategy, oppTeamCards, oppProfile, matchMakingId, oppPicture)
};

/// The player's own figures of a match that is over, or that he has given up.
struct MatchResultRequest {
  int runsScored = 0, ballsFaced = 0, noOf4s = 0, noOf6s = 0, noOf50s = 0, noOf100s = 0, noOfWkts = 0;
  /// "win", "lose" or "tie"
  std::string result;
  /// 0 if the match was given up.
  int match_id = 0;
  FIELDS(runsScored, ballsFaced, noOf4s, noOf6s, noOf50s, noOf100s, noOfWkts, result, match_id)
};
struct PvpmatchResultD {
  /// The stars won; negative if they were lost.
  int stars = 0;
  /// The league after the match.
  engine::json::Text currentLeagueName;
  std::vector<Card> unlockedCards;
  /// True if the player has reached a league in which he has never been.
  bool isPromoted = false;
  FIELDS(stars, currentLeagueName, unlockedCards, isPromoted)
};
struct PvpMatchResultResponseDataReward {
  PvpmatchResultD matchReward;
  FIELDS(matchReward)
};

struct PvpGameData {
  /// Only `stars` and `teamSkillPoints` are used.
  UserProfile userProfile;
  PvpMetaData metadata;
  /// Empty until the player has saved his first eleven.
  std::optional<Strategy> strategy;
  std::optional<NewPvpMatchConfig> pvpMatchConfig;
  /// The reward for the result that was sent with the request; empty if there was none.
  std::optional<PvpmatchResultD> matchReward;
  FIELDS(userProfile, metadata, strategy, pvpMatchConfig, matchReward)
};

// Bags.

struct BagReqesetData {
  std::vector<std::string> bagsTobeUnlocked;
  /// True for a bag from the store, false for one that was won.
  bool isPurchased = false;
  /// One id for each bag. A bag whose id has been opened before holds the same cards again and costs nothing more.
  std::vector<std::string> uniqueIds;
  FIELDS(bagsTobeUnlocked, isPurchased, uniqueIds)
};
struct PvpBagResponseData {
  /// After a purchase the player's whole purse, otherwise the coins that were in the bag.
  Wallet wallet;
  /// The cards as they are now. One that the player had before has one more copy.
  std::vector<Card> unlockedCards;
  FIELDS(wallet, unlockedCards)
};
struct CricketBagsRewardInfo {
  std::vector<Card> accquiredCards;
  Wallet wallet;
  FIELDS(accquiredCards, wallet)
};
struct CricketBag {
  int Id = 0, price = 0;
  engine::json::Text name;
  int noOfcards = 0;
  int commonPercentage = 0, goldPercentage = 0;
  FIELDS(Id, price, name, noOfcards, commonPercentage, goldPercentage)
};
struct CricketBagsInfo {
  std::vector<CricketBag> cricketBags;
  FIELDS(cricketBags)
};

// Records for requests that no server answers yet.

struct CoinPack {
  engine::json::Text productId, name;
  float price = 0;
  int economyType = 0;
  engine::json::Text priceTag;
  int noOfCoins = 0;
  FIELDS(productId, name, price, economyType, priceTag, noOfCoins)
};
struct CoinPacksInfo {
  std::vector<CoinPack> coinPacks;
  FIELDS(coinPacks)
};
struct Reward {
  int energy = 0, coins = 0, unlockedbag = 0;
  engine::json::Text receiverName, receiverId, unlockedCardsInfo;
  FIELDS(energy, coins, unlockedbag, receiverName, receiverId, unlockedCardsInfo)
};
struct PvPReferralBonus {
  bool isAvailable = false;
  int totalReferrals = 0;
  std::vector<Reward> reward;
  FIELDS(isAvailable, totalReferrals, reward)
};
struct UserStats {
  int totalMatches = 0, winMatches = 0, loseMatches = 0, tieMatches = 0;
  int totalRunsScored = 0, totalFours = 0, totalSixes = 0, totalWickets = 0, noOf100s = 0, noOf50s = 0;
  FIELDS(totalMatches, winMatches, loseMatches, tieMatches, totalRunsScored, totalFours, totalSixes, totalWickets,
         noOf100s, noOf50s)
};
struct HistoryMatch {
  engine::json::Text userName, oppoName, result;
  FIELDS(userName, oppoName, result)
};

/// Why a request has failed.
struct pvpError {
  bool isError = false;
  std::string errorMsg;
  long long errorCode = 0;
};
