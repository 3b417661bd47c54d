#pragma once

#include <string>

/// Addresses of the game's services, and the identity that every request carries.
class GameAPIs {
 public:
  static constexpr const char* partnerNameKey = "partnerName";
  static constexpr const char* versionNumberKey = "versionNumber";
  static constexpr const char* versionNameKey = "versionName";
  static constexpr const char* packageNameKey = "packageName";
  static inline std::string partnerNameVal = "tarvexhub";
  static inline std::string versionNumberVal = "30049";
  static inline std::string versionNameVal = "3.49";
  static inline std::string packageNameVal;

  /// The economy, card-mode and level-mode services use their staging hosts.
  static inline bool stagingOn = false;

  // Whole addresses once `SetupPvPUrls` has run.
  static inline std::string economyBaseUrl, pvpBaseUrl, zjBaseUrl;
  static inline std::string gameLogin, syncTransactions, economyConfig;
  static inline std::string getCardCollection, getPvpHistory, getPvpUserStats, getPvpAllLeagues, getPvpCardUpgrade,
      getPvpGameData, getPvpMatchMaking, getPvpLeaderBoardData, getPvpTeamUpdate, getPvpMatchResult, getbagDropData;
  /// Of a service for invited friends. Nobody runs one yet: while they are empty, the game does not speak of it.
  static inline std::string getReferralBonus, getCricketBagReward;
  static inline std::string zjMatchResultURL, zjObjectiveURL, zjPlayerDataURL;

  // Whole addresses once `SetupZCLUrls` has run.
  static inline std::string zclBaseURL;
  static inline std::string campaignURL, loginURL, checkPinURL, setPinURL, forgotPinURL, walletURL,
      transactionHistoryURL, tournamentHistoryURL, hallOfFameURL, scorePost, zclLocking, verifyUPI, verifyStatusUPI,
      initiatePayment, initiatePaymentStatus, leaderboard, getRefferalInfo, updateReferralReward, getReferralHistory,
      contestRewardNotification, updateRewardNotification, accessCode;

  /// Reads the build's identity and builds every address. Repeating it changes nothing.
  static void Setup();
  static void SetupPvPUrls();
  static void SetupZCLUrls(bool isStaging);
  /// Leaves the contest service its bare paths.
  static void InitOrResetZCLAPis();

  static std::string GetConfigAPIUrl();
  static std::string GetTimeAPIUrl();
  static std::string GetLiveAPIUrl();
  /// The collections of the card mode's test users: always those of its staging host.
  static std::string GetTestCollectionUrl();
  /// The quiz partner's.
  static std::string GetPromotionAPIUrl(bool isTest);

  /// Whether the contest service uses its staging host; setting it rebuilds that service's addresses.
  static bool isStagingEnableZCL();
  static void setStagingEnableZCL(bool staging);

 private:
  static void buildContestAddresses(const std::string& base);
};
