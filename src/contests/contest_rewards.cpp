
#include "contests/cash_league_api_handler.hpp"
#include "contests/cash_league_contest_handler.hpp"
#include "contests/contest_reward_notification.hpp"
#include "contests/wallet/wallet_manager.hpp"
#include "contests/zcl_dashboard.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/dialogs/notification_message.hpp"
#include "core/timers/qx_timer.hpp"
#include "shell/loading/pvp_loading_screen.hpp"
#include "shell/no_internet_handler.hpp"

// The contests' requests about prizes that the player has not seen yet.

using Texts = WebRequestConstants;

namespace {

/// The wallet if the player has asked it for a refresh and waits; null otherwise.
WalletManager* waitingWallet() {
  WalletManager* const wallet = WalletManager::instance.get();
  return wallet && wallet->isTapOnRefreshButton ? wallet : nullptr;
}

void endRefresh() {
  PvpLoadingScreen::instance->Hide();
  if (WalletManager* const wallet = waitingWallet()) wallet->isTapOnRefreshButton = false;
}

}  // namespace

void CashLeagueContestHandler::ContestRewardNotifiedApiCall() {
  const auto take = [this](const std::shared_ptr<UserContestRewardRoot>& reply) {
    if (!reply) return;
    if (ZCLDashboard* const dashboard = ZCLDashboard::instance) {
      dashboard->calledOnce = true;
      dashboard->LastRewardRefreshTime = QXTimer::instance->GetCurrentServerTime();
    }
    contestClient().userContestRewardRespone = reply;
    userReward = *reply->Result->payload;
    prizesChanged.raise();
    const bool isNew = WalletManager::GetCurrentBalance() != userReward.walletCurrentBalance;
    WalletManager::setWalletBalances(userReward.walletAllTimeBalance, userReward.walletCurrentBalance,
                                     userReward.totalReferralWinningCash);
    if (WalletManager* const wallet = waitingWallet()) {
      NotificationMessage::tell(isNew ? "WALLET HAS BEEN UPDATED." : "NO NEW UPDATES.");
      wallet->UpdateWalletdashboardUI(false);
      endRefresh();
    }
    EnableUserRewardScreen(isZCLModePlaying);
  };
  const auto fail = [this](const ZCLError& error) {
    constexpr int kSuccess = 280;
    if (!error.isError || error.errorCode == kSuccess || !waitingWallet()) return;
    if (error.errorCode == Texts::network_or_server_error_code) {
      endRefresh();
      return showAlertPopup(error.messageHeading, error.errorMsg);
    }
    NoInternetHandler::NoResponseHandler([this] { getRewardNotificationApi(); }, &endRefresh,
                                         Texts::network_or_server_retry_heading, Texts::network_or_server_retry_msg);
  };
  later(0.5f, [this, take, fail] {
    run(contestClient().UserContestRewardPopUp(LastContestViewedID(), user(), take, fail), engine::WhenHidden::goesOn);
  });
}

void CashLeagueContestHandler::getRewardNotificationApi() {
  NoInternetHandler::NoInternetHandlerChoice([this] { ContestRewardNotifiedApiCall(); },
                                             [this] { getRewardNotificationApi(); }, &endRefresh,
                                             Texts::no_internet_heading, Texts::no_internet_message);
}

bool CashLeagueContestHandler::hasUnseenPrize() {
  return !userReward.rewardInfo.empty() && ViewedContestID() != userReward.rewardInfo.back().contestID;
}

void CashLeagueContestHandler::EnableUserRewardScreen(bool showPopUP) {
  const bool isPlace = currentScreen == ZCLScreenNames::DASHBOARD || currentScreen == ZCLScreenNames::WALLETSCREEN ||
                       (WalletManager::instance && WalletManager::instance->isTapOnTransactionHistoryScreen);
  const auto& rewards = userReward.rewardInfo;
  if (!showPopUP || !isPlace || !hasUnseenPrize() || ModalPanel::Instance().isShowing()) return;
  if (ContestRewardNotification* const notice = ContestRewardNotification::instance; notice && !notice->IsActive())
    notice->Show(rewards);
}

/// Sends the request at once if online. Otherwise asks the player whether to try again.
void CashLeagueContestHandler::UpdateRewardNotificationApi() {
  const auto again = [this] { UpdateRewardNotificationApi(); };
  NoInternetHandler::NoInternetHandlerChoice([this] { UpdateUserRewardNotificationApiCall(); }, again, {},
                                             Texts::no_internet_heading, Texts::no_internet_message, false);
}

void CashLeagueContestHandler::UpdateUserRewardNotificationApiCall() {
  const auto take = [this](const std::shared_ptr<UpdateUserContestRewardRoot>& reply) {
    if (!reply) return;
    contestClient().updateUserContestReward = reply;
    setLastContestViewedID(reply->Result->payload->lastContestViewedId);
  };
  const auto fail = [this](const ZCLError& error) {
    constexpr int kSuccess = 270;
    if (!error.isError || error.errorCode == kSuccess) return;
    if (error.errorCode == Texts::network_or_server_error_code)
      return showAlertPopup(error.messageHeading, error.errorMsg);
    NoInternetHandler::NoResponseHandler([this] { UpdateRewardNotificationApi(); },
                                         [] { PvpLoadingScreen::instance->Hide(); },
                                         Texts::network_or_server_retry_heading, Texts::network_or_server_retry_msg);
  };
  later(0.5f, [this, take, fail] {
    run(contestClient().UpdateUserContestReward(viewedLeaderboardID, LastContestViewedID(), user(), take, fail),
        engine::WhenHidden::goesOn);
  });
}
