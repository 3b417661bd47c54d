#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <functional>

#include "core/config/core_config.hpp"
#include "core/config/qx_app_config.hpp"
#include "core/player/game_profile_manager.hpp"
#include "core/services.hpp"
#include "economy/economy_manager.hpp"
#include "economy/payments/transaction_manager.hpp"
#include "economy/server/account_store.hpp"
#include "engine/preferences.hpp"
#include "engine/services_player.hpp"

namespace server = engine::local_server;
using engine::runFrames;
using engine::runUntil;

constexpr const char* kSync = "v2/TransactionController/syncTransactions";

/// A new player on a new device, whose economy is served by the game itself.
class Economy : public Services {
 protected:
  static UserProfile& player() { return *GameProfileManager::instance->currentUser; }
  static EconomyManager& economy() { return *EconomyManager::instance; }
  static int waiting() { return TransactionManager::TransactionsCount(UserProfieExtension::FileTxn(player())); }
  static Account account() { return AccountStore().of(player().userId); }

  /// Starts the game twice, because prices from the server are used from the second start on.
  static void beginWithServersPrices() {
    begin();
    ASSERT_TRUE(runUntil([] { return QxAppConfig::instance->appConfigLoaded; }, 60));
    runFrames(10);
    begin();
  }
  static void beginSignedIn() {
    engine::openEmptyScene("MainMenu");
    beginWithServersPrices();
    ASSERT_TRUE(runUntil([] { return GameProfileManager::instance->IsLoggedIn && !player().IsOrphanUser(); }, 120));
  }
  /// Lets the player use another device of his, and come back to this one. Both know the same server.
  static void onOtherDevice(const std::function<void()>& use) {
    const auto here = engine::files::dataFolder(), there = here / "other device";
    const std::string player = engine::player::id();
    const auto goTo = [&player](const std::filesystem::path& device) {
      const auto accounts = engine::files::dataFolder() / "Accounts.kova";
      engine::endGame();
      engine::files::setDataFolder(device);
      std::filesystem::create_directories(device);
      std::filesystem::copy_file(accounts, device / "Accounts.kova", std::filesystem::copy_options::overwrite_existing);
      engine::preferences::set("localPlayerId", player);
      beginSignedIn();
    };
    goTo(there);
    use();
    goTo(here);
  }
  static void syncAll() {
    bool isDone = false;
    TransactionManager::instance->SyncAllTransactions([&] { isDone = true; });
    ASSERT_TRUE(runUntil([&] { return isDone; }, 60));
  }
  static bool buy(const char* id, ItemType type, Currency currency, bool rent = false) {
    return economy().ProcessPurchase({id, type, currency, rent});
  }
  static void expectSameAsAccount() {
    const Holdings& known = account().holdings;
    EXPECT_EQ(player().wallet, known.wallet)
        << engine::json::write(player().wallet) + engine::json::write(known.wallet);
    EXPECT_EQ(player().ticketSlots, known.ticketSlots);
    EXPECT_EQ(engine::json::write(player().unlockedItems), engine::json::write(known.unlockedItems));
  }
};
