#include "contests/zcl_campaign_screen.hpp"

#include <algorithm>
#include <utility>

#include "contests/campaigns.hpp"
#include "contests/cash_league_contest_handler.hpp"
#include "contests/contest_countdown.hpp"
#include "contests/wallet/cash_league_tournament_history.hpp"
#include "contests/wallet/cl_hall_of_fame.hpp"
#include "contests/wallet/wallet_manager.hpp"
#include "contests/zcl_contest_screen.hpp"
#include "contests/zcl_dashboard.hpp"
#include "core/analytics/analytics_event_system.hpp"
#include "core/config/build_settings.hpp"
#include "core/dialogs/notification_message.hpp"
#include "engine/look_up.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "engine/ui/tween.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(CampaignStatusUtility)
ENGINE_COMPONENT(ZCLCampaignInfo, ACTIONS(close))
ENGINE_COMPONENT(ZCLCampaignStatus, ACTIONS(OnClickInfo))
ENGINE_COMPONENT(ZCLCampaignScreen, ACTIONS(OnClickCampaignBattingMaestro, OnClickCampaign6King, OnClickCampaign4King,
                                            OnClickCampaign1Champion, OnClickCampaignPartnership, OnClickViewHistory,
                                            OnClickWallet, OnClickHallOfFame))

namespace {

/// The first contest of a campaign in a list, or null.
const LiveActiveContest* firstOf(const CashLeagueContestHandler::Contests& list, int campaignID) {
  return engine::lookUp(list, campaignID, &LiveActiveContest::campaignID).get();
}

}  // namespace

// The countdown of a contest.

void CampaignStatusUtility::Init(std::int64_t target) {
  running_.stop();
  running_ = run(countDown(target));
}

engine::Routine CampaignStatusUtility::countDown(std::int64_t target) {
  while (true) {
    const std::int64_t left = target - engine::time::utcTicks();
    Txt_timeCounter.text = timeLeftInShort(std::max<std::int64_t>(left, 0));
    if (left <= 0) break;
    co_await engine::realSeconds(untilTextChanges(left));
  }
  co_await engine::nextFrame();
  contests().RefreshCampaignLists();
}

// The card with a campaign's rule.

void ZCLCampaignInfo::Set(std::string_view campaignTitle, std::string_view infoBody) {
  txtTitle.text = campaignTitle;
  txtBody.text = engine::text::replaced(infoBody, "\\n", "\n");
}

void ZCLCampaignInfo::Reveal() {
  card.show();
  engine::ui::play(card, "fadeIn");
  auto& active = ZCLCampaignScreen::instance->activeInfo;
  if (ZCLCampaignInfo* const other = std::exchange(active, engine::Ref(this)).get(); other && other != this)
    other->OnTap(false);
}

void ZCLCampaignInfo::OnTap(bool screenChange) {
  auto& active = ZCLCampaignScreen::instance->activeInfo;
  if (active.get() == this) active = nullptr;
  screenChange ? card.hide() : engine::ui::hideWith(card, "fadeOut");
}

// The tile of a campaign.

void ZCLCampaignStatus::configure(const engine::Attributes& attributes) {
  CampaignId = engine::text::toInt(attributes("campaign")).value_or(0);
  Img_logo.sprite = CashLeagueContestHandler::CampaignSprites(CampaignId);
  title.text = CampaignName::GetName(CampaignId);
}

void ZCLCampaignStatus::wake() {
  contests().contestsChanged.join(*this, [this] {
    if (object.isActive()) updateCampaignActiveStatus();
  });
}

void ZCLCampaignStatus::enable() {
  later(0.2f, [this] { updateCampaignActiveStatus(); }, 60);
}

void ZCLCampaignStatus::updateCampaignActiveStatus() {
  const LiveActiveContest* const open = firstOf(contests().liveContestList, CampaignId);
  const LiveActiveContest* const next = firstOf(contests().upComingContestList, CampaignId);
  live.setShown(open);
  upcoming.setShown(!open && next);
  if (open) live.component<CampaignStatusUtility>().Init(open->endDateTime);
  if (!open && next) upcoming.component<CampaignStatusUtility>().Init(next->startDateTime);
  campaignStatus = open                                                              ? CampaignStatus::LIVE
                   : next                                                            ? CampaignStatus::UPCOMING
                   : firstOf(contests().expiredResultPendingContestList, CampaignId) ? CampaignStatus::PENDING
                                                                                     : CampaignStatus::NONE;
  const bool isQuiet = campaignStatus == CampaignStatus::NONE;
  Img_logo.grey = isQuiet;
  Img_logo.opacity = isQuiet ? 0.5f : 1;
  ZCLCampaignScreen::instance->Dict_campaignStatus[CampaignId] = campaignStatus;
}

std::string ZCLCampaignStatus::GetInfo(int campaignId) { return campaignRule(campaignId, contests().CampaignInfo); }

void ZCLCampaignStatus::OnClickInfo() {
  AnalyticsEventSystem::ZCLHomescreen(CampaignName::GetCampaignInfoEventName(CampaignId), false);
  auto& info = object.need("infoPanel").component<ZCLCampaignInfo>();
  info.Set(CampaignName::GetName(CampaignId), GetInfo(CampaignId));
  info.Reveal();
}

// The contests' first screen.

void ZCLCampaignScreen::enable() {
  userName.text = contests().profile().googleplayProfileName;
  userImage.sprite = contests().userPic;
  playMoney.setShown(BuildSettings::get().contestHost.empty());
  contests().EnableUserRewardScreen(true);
}

void ZCLCampaignScreen::closeInfo() {
  if (activeInfo) activeInfo->OnTap(true);
}

void ZCLCampaignScreen::InactiveToast() { NotificationMessage::tell("CONTEST INACTIVE. PLEASE CHECK BACK LATER."); }

void ZCLCampaignScreen::openCampaign(int campaignID, std::string_view event) {
  closeInfo();
  AnalyticsEventSystem::ZCLHomescreen(event, false);
  const auto state = Dict_campaignStatus.find(campaignID);
  if (state == Dict_campaignStatus.end()) return;
  if (state->second == CampaignStatus::NONE) return InactiveToast();
  ZCLDashboard::instance->EnableContestScreen();
  ZCLContestScreen::instance->setUpContesttitle(campaignID, CampaignName::GetName(campaignID));
}

void ZCLCampaignScreen::OnClickCampaignBattingMaestro() {
  openCampaign(CampaignID::BATTINGMAESTRO_ID, CampaignName::EVT_BATTINGMAESTRO);
}
void ZCLCampaignScreen::OnClickCampaign6King() { openCampaign(CampaignID::SUPERSIX_ID, CampaignName::EVT_SUPERSIX); }
void ZCLCampaignScreen::OnClickCampaign4King() { openCampaign(CampaignID::SUPERFOUR_ID, CampaignName::EVT_SUPERFOUR); }
void ZCLCampaignScreen::OnClickCampaign1Champion() {
  openCampaign(CampaignID::SUPERSINGLE_ID, CampaignName::EVT_SUPERSINGLE);
}
void ZCLCampaignScreen::OnClickCampaignPartnership() {
  openCampaign(CampaignID::ULTIMATEPARTNERSHIP_ID, CampaignName::EVT_ULTIMATEPARTNERSHIP);
}

// The buttons to history, wallet and hall of fame.

void ZCLCampaignScreen::OnClickViewHistory() {
  closeInfo();
  AnalyticsEventSystem::ZCLHomescreen("View_History", false);
  ZCLDashboard::withLogin("zcl_viewhistory",
                          [] { CashLeagueTournamentHistoryHandler::instance->getZCLTournamentHistoryApiCall(); });
}

void ZCLCampaignScreen::OnClickWallet() {
  closeInfo();
  AnalyticsEventSystem::ZCLHomescreen("My_Wallet", false);
  ZCLDashboard::withLogin("zcl_wallet", &ZCLCampaignScreen::_OnWalletClick);
}

void ZCLCampaignScreen::_OnWalletClick() {
  WalletManager& wallet = *WalletManager::instance;
  contests().profile().walletPinStatus ? wallet.getZCLWalletApiCall() : wallet.ShowWalletSetup();
}

void ZCLCampaignScreen::OnClickHallOfFame() {
  closeInfo();
  AnalyticsEventSystem::ZCLHomescreen("Hall_Of_Fame", false);
  ZCLDashboard::withLogin("zcl_halloffame", &ZCLCampaignScreen::_OnClickHallOfFame);
}

void ZCLCampaignScreen::_OnClickHallOfFame() { WalletManager::instance->getZCLHallOfFameApiCall(); }
