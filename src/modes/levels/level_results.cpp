#include "modes/levels/level_results.hpp"

#include <algorithm>

#include "core/game_utility.hpp"
#include "core/player/game_profile_manager.hpp"
#include "economy/economy_manager.hpp"
#include "economy/payments/transaction_manager.hpp"
#include "economy/store/bag_shop.hpp"
#include "engine/preferences.hpp"
#include "modes/levels/level_based_manager.hpp"
#include "modes/levels/level_based_mode_apis_handler.hpp"
#include "modes/levels/level_genration_handler.hpp"

namespace json = engine::json;
namespace preferences = engine::preferences;

namespace {

using Results = std::vector<LBQuickMatchResult>;

std::string resultsKey() { return "levelResults_" + GameProfileManager::currentUserId(); }
Results waitingLevels() { return json::read<Results>(preferences::getText(resultsKey())).value_or(Results()); }
void storeWaiting(const Results& results) {
  results.empty() ? preferences::remove(resultsKey()) : preferences::set(resultsKey(), json::write(results));
}

}  // namespace

LBQuickMatchResult level_results::keep(LBQuickMatchResult result) {
  Results results = waitingLevels();
  std::erase_if(results, [&](const auto& other) {
    if (other.currentLevel != result.currentLevel) return false;
    result.trophies = std::max(result.trophies, other.trophies);
    return true;
  });
  results.push_back(result);
  storeWaiting(results);
  return result;
}

Wallet level_results::settle(const LBQuickMatchResult& result, const LBQuickMatchReward& reward) {
  const preferences::Together together;
  Results results = waitingLevels();
  std::erase_if(results, [&](const auto& other) { return json::write(other) == json::write(result); });
  storeWaiting(results);

  LevelBasedManager& player = *LevelBasedManager::instance;
  if (!player.trophiesAndLevelData) player.trophiesAndLevelData.emplace();
  player.trophiesAndLevelData->store(result.currentLevel, result.trophies);
  player.UpdateTrophiesFile();

  if (result.chestId != "slvr_2" && result.chestId != "brnz_3") return {};
  const Wallet before = EconomyManager::instance->wallet();
  TransactionManager::instance->takePurse({reward.reward.coins, reward.reward.tickets});
  return EconomyManager::instance->wallet() - before;
}

void level_results::sendWaiting() {
  const UserProfile& user = *GameProfileManager::instance->currentUser;
  LevelBasedModeApisHandler* server = LevelBasedModeApisHandler::instance;
  if (!server || server->isMatchResultCallRunning || user.IsOrphanUser() || GameUtility::IsGameSceneRunning()) return;
  const Results results = waitingLevels();
  if (results.empty()) return;
  // The server answers with the whole purse, so it must first know all payments made on this device.
  if (TransactionManager::TransactionsCount(UserProfieExtension::FileTxn(user)) > 0) {
    if (LevelGenrationHandler::isShown()) TransactionManager::instance->SyncAllTransactions([] { sendWaiting(); });
    return;
  }
  const LBQuickMatchResult& oldest = results.front();
  const auto take = [oldest](const auto& answer, const Status&) {
    if (!answer) return;
    settle(oldest, answer->matchReward);
    if (!answer->matchReward.reward.bagId.empty())
      BagShop::instance->give(answer->matchReward.reward.acquiredCards, nullptr);
    if (LevelGenrationHandler::isShown()) LevelGenrationHandler::instance->RefreshLevels();
    sendWaiting();
  };
  server->_updateMatchResultAPICall({oldest}, user.userId, user.accessToken, take, false);
}
