#include "devtools/testing_buttons.hpp"

#include <utility>

#include "cards/bags/bag_drop.hpp"
#include "cards/pvp_manager.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/debugging/testing_manager.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/requests/game_apis.hpp"
#include "core/timers/qx_timer.hpp"
#include "economy/ads/quizlark_handler.hpp"
#include "economy/economy_manager.hpp"
#include "economy/payments/transaction_manager.hpp"
#include "economy/prices/economy_config.hpp"
#include "match/match.hpp"

ENGINE_COMPONENT(TestingButtons, ACTIONS(Entrytransaction, ResultMpTest, AddBagPro, AddBagChampionBag, AddStarBag,
                                         OnClickEnableDisableAds, OnClickHttpOrHttps, ONSync,
                                         FetchEconomyConfig_APICall, FetchPromotions_APICall, PVPREWARD,
                                         leaderboardApiCall, resetPlayerMachine, resetCoroutine, close))

void TestingButtons::Entrytransaction() { EconomyManager::instance->PayEntryFee(5, MpModes::oneVsoneMode); }

/// Sets the mode of a realtime match for a moment, because the economy pays this reward in no other mode.
void TestingButtons::ResultMpTest() {
  auto& rules = Match::mmd->gameMode;
  const auto before = std::exchange(rules, GameMode::multiplayer1vs1);
  EconomyManager::instance->GratifyReward(5, false, true, MpModes::oneVsoneMode);
  rules = before;
}

/// Wins a bag. The action that normally leads to the menu is empty; the menu makes its offer when it opens.
void TestingButtons::ShowBagReward(CricketBagIds bag) {
  BagDrop::win(bag);
  BagDrop::ask(*this, bag, [] {}, [] {});
}

void TestingButtons::OnClickEnableDisableAds() {
  TestingManager& tests = *TestingManager::instance;
  tests.enableVideoAd = tests.enableInterstitialAd = !tests.enableVideoAd;
  adsText.text = tests.enableVideoAd ? "Disable Ads" : "Enable Ads";
}

void TestingButtons::OnClickHttpOrHttps() {
  bool& https = TestingManager::instance->useHttps;
  https = !https;
  adsText.text = https ? "Using https" : "Using http";
  GameAPIs::SetupPvPUrls();
}

void TestingButtons::ONSync() {
  TransactionManager::instance->SyncAllTransactions([] { MyDebug::log("SUCCESSFUL SYNC "); });
}

void TestingButtons::FailedSync() { MyDebug::log("FAiled SYNC "); }

void TestingButtons::FetchEconomyConfig_APICall() { EconomyConfig::instance->Refresh("1.10"); }
void TestingButtons::FetchPromotions_APICall() { QuizlarkHandler::instance->Call(); }

void TestingButtons::PVPREWARD() {
  std::int64_t time = 0;
  for (int i = 0; i < 5; ++i) time = QXTimer::instance->GetCurrentServerTime();
  MyDebug::log(" QXTimer.instance.GetCurrentServerTime();" + std::to_string(time));
}

void TestingButtons::leaderboardApiCall() { PvPManager::instance->_getLeaderBoardInfo(); }
