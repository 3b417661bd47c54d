#include "contests/zcl_contest_screen.hpp"

#include <algorithm>

#include "contests/campaigns.hpp"
#include "contests/cash_league_contest_handler.hpp"
#include "contests/contest_countdown.hpp"
#include "contests/zcl_dashboard.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(ZCLContestScreen)
ENGINE_COMPONENT(ZCLContestItemData, ACTIONS(ContestInfoScreen, OnClickUpcoming, OnClickPending))

void ZCLContestScreen::setUpContesttitle(int campaignID, std::string_view contestTitle) {
  contests().currentScreen = ZCLScreenNames::CONTESTLISTSCREEN;
  contestTitleText.text = engine::text::upper(contestTitle);
  campaignID_ = campaignID;
  refresh();
  content.setPosition(0);
}

void ZCLContestScreen::wake() {
  contests().contestsChanged.join(*this, [this] {
    if (object.isActive() && statesOf(inOrder()) != shown_) refresh();
  });
}

void ZCLContestScreen::refresh() {
  destroyChildren(content);
  const auto all = inOrder();
  shown_ = statesOf(all);
  for (const auto& contest : all) engine::build("contest_item", content).component<ZCLContestItemData>().Init(contest);
}

ZCLContestScreen::Contests ZCLContestScreen::inOrder() const {
  Contests all;
  for (const auto* list :
       {&contests().liveContestList, &contests().upComingContestList, &contests().expiredResultPendingContestList})
    std::ranges::copy_if(*list, std::back_inserter(all),
                         [this](const auto& contest) { return contest->campaignID == campaignID_; });
  return all;
}

ZCLContestScreen::States ZCLContestScreen::statesOf(const Contests& all) {
  States states;
  for (const auto& contest : all) states.emplace_back(contest->contestID, contest->status);
  return states;
}

void ZCLContestItemData::Init(const std::shared_ptr<LiveActiveContest>& shown) {
  contest = shown;
  counting_.stop();
  Txt_contestName.text = contest->contestName;
  Txt_prizePoolAmt.text = "₹" + std::to_string(contest->totalWinnings);
  contestProImage.sprite = CashLeagueContestHandler::CampaignSprites(contest->campaignID);
  contest->status = contest->GetStatus();

  const bool isOpen = contest->status == ContestActiveStatus::ACTIVECONTEST;
  const bool isToCome = contest->status == ContestActiveStatus::UPCOMINGCONTEST;
  const bool isAwaited = contest->status == ContestActiveStatus::EXPIRED_PENDING;
  Btn_Active.setShown(isOpen);
  Btn_Upcoming.setShown(isToCome);
  Btn_Pending.setShown(isAwaited);
  Btn_Declared.setShown(!isOpen && !isToCome && !isAwaited);
  Txt_status.text = isOpen ? "NOW LIVE" : isToCome ? "UPCOMING" : "CLOSED";
  Txt_status.colour = isOpen ? engine::ui::colour("red") : isToCome ? engine::ui::colour("gold") : engine::ui::kWhite;
  Txt_timeLabel.text = isOpen ? "ENDS IN" : isToCome ? "STARTS IN" : "RESULT IN";
  const bool isCounting = isOpen || isToCome || (isAwaited && timeLeft() > 0);
  Txt_timeLabel.setShown(isCounting);
  Txt_timeCounter.setShown(isCounting);
  Txt_expired.setShown(!isOpen && !isToCome);
  if (isCounting) counting_ = run(countDown(), engine::WhenHidden::pauses);
}

/// Time until the contest opens, closes or has its result, in ticks.
std::int64_t ZCLContestItemData::timeLeft() const {
  const std::int64_t next = contest->status == ContestActiveStatus::ACTIVECONTEST     ? contest->endDateTime
                            : contest->status == ContestActiveStatus::UPCOMINGCONTEST ? contest->startDateTime
                                                                                      : contest->resultAt();
  return next - engine::time::utcTicks();
}

engine::Routine ZCLContestItemData::countDown() {
  while (contest->GetStatus() == contest->status) {
    const std::int64_t left = timeLeft();
    if (left <= 0) break;
    Txt_timeCounter.text = timeLeftInWords(left);
    co_await engine::realSeconds(untilTextChanges(left));
  }
  Init(contest);
  contests().RefreshCampaignLists();
}

void ZCLContestItemData::ContestInfoScreen() { ZCLDashboard::instance->EnableContestInfoScreen(contest); }

void ZCLContestItemData::OnClickUpcoming() {
  ModalPanel::Instance().Alert("CONTEST STARTING SOON",
                               "This contest will start soon.\nPlease play our other contests while you wait", {});
}

void ZCLContestItemData::OnClickPending() {
  const std::int64_t left = timeLeft();
  ModalPanel::Instance().Alert("RESULT PENDING",
                               (left > 0 ? "The result will be out in " + timeLeftInWords(left) + "."
                                         : std::string("The result will be out in a moment.")) +
                                   "\nPlease try our other contests while you wait",
                               {});
}
