#include "contests/wallet/wallet_manager.hpp"
#include "contests/wallet/wallet_requests.hpp"
#include "contests/wallet/wallet_texts.hpp"
#include "core/analytics/analytics_event_system.hpp"
#include "core/sharing/native_share.hpp"
#include "engine/component.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "engine/ui/widget.hpp"
#include "shell/widgets/widgets_below.hpp"

/// A row for a friend who joined by the player's invitation.
class ZCLReferralHistoryDataItem : public engine::Component {
 public:
  void Set(const CashLeagueReferralHistoryData& friendly);

 private:
  Text& userNameText = widget<Text>("userName");
  Text& dateText = widget<Text>("date");
  Text& prizeText = widget<Text>("prize");
};

// The wallet's panels about invited friends, and the bonuses for them.

ENGINE_COMPONENT(ZCLReferralHistoryDataItem)

namespace {

using Screen = ZCLScreenNames;
constexpr int kInfoAnswer = 297, kHistoryIgnored = 298, kReferralsAnswer = 299;

std::string countKey() { return "totalRefCount" + contests().userLoginProfile.googleplayProfileID; }

}  // namespace

int WalletManager::getTotalSuccessfulReferralCount() { return engine::preferences::getInt(countKey(), 0); }
void WalletManager::setTotalSuccessfulReferralCount(int totalCount) {
  engine::preferences::set(countKey(), totalCount);
}

void WalletManager::showReferralPanel() {
  wallet_requests::begin([this] { askReferralInfo(); });
}

void WalletManager::askReferralInfo() {
  const auto take = [this](const std::shared_ptr<CashLeagueReferralInfoRoot>& reply) {
    if (!reply) return;
    wallet_requests::hideLoading();
    contestClient().cashLeagueReferralInfoRootResponse = reply;
    if (reply->Result->errorCode == kInfoAnswer) enableAndShowReferralData(*reply);
  };
  run(contestClient().CashLeagueReferralInfo(contests().user(), take,
                                             wallet_requests::telling(kInfoAnswer, [this] { askReferralInfo(); })),
      engine::WhenHidden::goesOn);
}

void WalletManager::enableAndShowReferralData(const CashLeagueReferralInfoRoot& reply) {
  AnalyticsEventSystem::ZCLWallet("Earn_More");
  refferalScreenWalletText.text = rupees(GetreferralBalance());
  earnCashPerReferralText.text = rupees(reply.Result->payload->referralRewardAmount) + " CASH";
  contests().currentScreen = Screen::SHAREEARNSCREEN;
  referralPanel.show();
}

void WalletManager::hideReferralPanel() {
  contests().currentScreen = Screen::WALLETSCREEN;
  referralPanel.hide();
}

void WalletManager::onZCLShareBttnClick() {
  const auto& info = contestClient().cashLeagueReferralInfoRootResponse->Result;
  if (info && info->payload) NativeShare::ShareText(info->payload->referralCode);
  hideReferralPanel();
}

void WalletManager::enableReferralTransactionScreen() {
  const auto& held = contestClient().cashLeagueReferralHistoryRootResponse;
  if (held->Result && held->Result->payload && !held->Result->payload->ReferralHistory.empty())
    return assignReferralHistoryData(*held);
  wallet_requests::begin([this] { askReferralHistory(); });
}

void WalletManager::askReferralHistory() {
  const auto take = [this](const std::shared_ptr<CashLeagueReferralHistoryRoot>& reply) {
    if (!reply) return;
    wallet_requests::hideLoading();
    contestClient().cashLeagueReferralHistoryRootResponse = reply;
    if (reply->Result->errorCode == kReferralsAnswer) assignReferralHistoryData(*reply);
  };
  const auto tell = [this](const ZCLError& error) {
    if (!wallet_requests::isFailure(error, kHistoryIgnored)) return;
    wallet_requests::hideLoading();
    if (error.errorCode != 400 && error.errorCode != 498)
      return wallet_requests::tell(error, [this] { askReferralHistory(); });
    CashLeagueContestHandler::showAlertPopup(
        "No History",
        "Your referral records will appear here once another player installs KOVA CRICKET using your invite link.");
  };
  run(contestClient().CashLeagueGetReferralHistory("10", contests().user(), take, tell), engine::WhenHidden::goesOn);
}

void WalletManager::assignReferralHistoryData(const CashLeagueReferralHistoryRoot& reply) {
  const CashLeagueReferralHistoryPayload& data = *reply.Result->payload;
  setTotalSuccessfulReferralCount(data.totalReferrals);
  destroyChildren(referralHistoryContent);
  for (const CashLeagueReferralHistoryData& each : data.ReferralHistory)
    engine::build("wallet_referral", referralHistoryContent).component<ZCLReferralHistoryDataItem>().Set(each);
  totalEarningText.text = std::to_string(data.totalCash);
  totalFriendsJoinedText.text = std::to_string(data.totalReferrals);
  contests().currentScreen = Screen::SHAREHISTORYSCREEN;
  referralHistoryPanel.show();
}

void WalletManager::backFromReferralTransactionScreen() {
  contests().currentScreen = Screen::SHAREEARNSCREEN;
  referralHistoryPanel.hide();
}

void ZCLReferralHistoryDataItem::Set(const CashLeagueReferralHistoryData& friendly) {
  userNameText.text = engine::text::upper(friendly.referredUserID);
  dateText.text = dayAndTimeText(localTimeOf(friendly.createTime));
  prizeText.text = rupees(friendly.referralRewardAmount);
}
