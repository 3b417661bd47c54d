#include "core/requests/game_apis.hpp"

#include <initializer_list>
#include <utility>

#include "core/config/build_settings.hpp"
#include "engine/local_server.hpp"
#include "engine/preferences.hpp"

namespace {

constexpr const char* https = "https";
using Paths = std::initializer_list<std::pair<std::string&, const char*>>;

/// The base address of a service. One without a host is served inside the game.
std::string baseOf(const std::string& host) {
  return https + std::string("://") + (host.empty() ? std::string(engine::local_server::kHost) : host) + "/";
}
void build(const std::string& base, Paths paths) {
  for (const auto& [address, path] : paths) address = base + path;
}

}  // namespace

void GameAPIs::Setup() {
  versionNameVal = BuildSettings::get().appVersion;
  packageNameVal = BuildSettings::get().packageName;
  SetupPvPUrls();
  SetupZCLUrls(isStagingEnableZCL());
}

void GameAPIs::SetupPvPUrls() {
  const BuildSettings& hosts = BuildSettings::get();
  economyBaseUrl = baseOf(stagingOn ? hosts.economyHostStaging : hosts.economyHost);
  pvpBaseUrl = baseOf(stagingOn ? hosts.cardModeHostStaging : hosts.cardModeHost);
  zjBaseUrl = baseOf(stagingOn ? hosts.levelModeHostStaging : hosts.levelModeHost);
  build(economyBaseUrl, {{gameLogin, "v2/LoginController/login"},
                         {syncTransactions, "v2/TransactionController/syncTransactions"},
                         {economyConfig, "v2/ConfigController/economyConfig"}});
  build(pvpBaseUrl, {{getCardCollection, "v2/cardCollection"},
                     {getPvpHistory, "v2/gameData"},
                     {getPvpUserStats, "v2/userStats"},
                     {getPvpAllLeagues, "v2/allLeagues"},
                     {getPvpCardUpgrade, "v2/cardUpgrade"},
                     {getPvpGameData, "v2/gameData"},
                     {getPvpMatchMaking, "v2/matchMaking"},
                     {getPvpLeaderBoardData, "v2/leaderboard"},
                     {getPvpTeamUpdate, "v2/teamUpdate"},
                     {getPvpMatchResult, "v2/matchResult"},
                     {getbagDropData, "v2/bagDrop"}});
  build(zjBaseUrl, {{zjMatchResultURL, "v2/postMatchResult"},
                    {zjObjectiveURL, "v2/getLevelObjectivesData"},
                    {zjPlayerDataURL, "v2/getLevelProgress"}});
}

void GameAPIs::SetupZCLUrls(bool isStaging) {
  const BuildSettings& hosts = BuildSettings::get();
  zclBaseURL = baseOf(isStaging ? hosts.contestHostStaging : hosts.contestHost) + "v1/api/";
  buildContestAddresses(zclBaseURL);
}

void GameAPIs::buildContestAddresses(const std::string& base) {
  build(base, {{campaignURL, "ActiveUpcoming"},
               {loginURL, "login"},
               {checkPinURL, "checkPIN"},
               {setPinURL, "setupPIN"},
               {forgotPinURL, "forgetPIN"},
               {walletURL, "wallet"},
               {transactionHistoryURL, "transactionHistory"},
               {tournamentHistoryURL, "contestHistory"},
               {hallOfFameURL, "hallOfFame"},
               {scorePost, "scorePost"},
               {zclLocking, "zclLocking"},
               {verifyUPI, "verifyAccount"},
               {verifyStatusUPI, "VerifyUpiStatus"},
               {initiatePayment, "initiatePayment"},
               {initiatePaymentStatus, "initiatePaymentUpiStatus"},
               {leaderboard, "leaderboardData"},
               {getRefferalInfo, "referralInfo"},
               {updateReferralReward, "updateReferralReward"},
               {getReferralHistory, "referralHistory"},
               {contestRewardNotification, "contestRewardNotification"},
               {updateRewardNotification, "updateRewardNotification"},
               {accessCode, "accessCode"}});
}

std::string GameAPIs::GetConfigAPIUrl() { return baseOf(BuildSettings::get().configHost) + "1.0/Configapp"; }
std::string GameAPIs::GetTimeAPIUrl() { return baseOf(BuildSettings::get().configHost) + "1.0/Gettime"; }
std::string GameAPIs::GetLiveAPIUrl() { return baseOf(BuildSettings::get().configHost) + "1.3/Getlivematchdata"; }
std::string GameAPIs::GetPromotionAPIUrl(bool isTest) {
  const BuildSettings& hosts = BuildSettings::get();
  return baseOf(isTest ? hosts.promotionTestHost : hosts.promotionHost) + "promotion/list.json";
}

std::string GameAPIs::GetTestCollectionUrl() {
  return baseOf(BuildSettings::get().cardModeHostStaging) + "v2/cardCollection";
}

bool GameAPIs::isStagingEnableZCL() { return engine::preferences::getText("stagingZCL", "false") != "false"; }
void GameAPIs::setStagingEnableZCL(bool staging) {
  engine::preferences::set("stagingZCL", staging ? "true" : "false");
  SetupZCLUrls(staging);
}
