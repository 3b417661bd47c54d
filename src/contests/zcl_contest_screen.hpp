#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/lists.hpp"

struct LiveActiveContest;

/// The contests of one campaign: the open ones, those to come, those whose result is awaited. The list is built anew as
/// soon as a contest opens, ends or has its result.
class ZCLContestScreen : public engine::Single<ZCLContestScreen> {
 public:
  void setUpContesttitle(int campaignID, std::string_view contestTitle);
  /// Shows the same campaign again with its current contests.
  void refresh();

 private:
  using Contests = std::vector<std::shared_ptr<LiveActiveContest>>;
  /// Each contest's id and status.
  using States = std::vector<std::pair<int, std::string>>;

  void wake() override;
  /// The campaign's contests in the order of the list.
  Contests inOrder() const;
  static States statesOf(const Contests& all);

  Text& contestTitleText = widget<Text>("title");
  Scroll& content = widget<Scroll>("content");
  int campaignID_ = 0;
  States shown_;
};

/// The row of a contest, with the time until the contest opens, ends or has its result.
class ZCLContestItemData : public engine::Component {
 public:
  void Init(const std::shared_ptr<LiveActiveContest>& shown);
  void ContestInfoScreen();
  void OnClickUpcoming();
  void OnClickPending();

 private:
  engine::Routine countDown();
  std::int64_t timeLeft() const;

  std::shared_ptr<LiveActiveContest> contest;
  Text& Txt_contestName = widget<Text>("contestName");
  Text& Txt_status = widget<Text>("status");
  Text& Txt_timeLabel = widget<Text>("timeLabel");
  Text& Txt_timeCounter = widget<Text>("timeCounter");
  Text& Txt_prizePoolAmt = widget<Text>("prizePool");
  Text& Txt_expired = widget<Text>("expired");
  Image& contestProImage = widget<Image>("campaignImage");
  Button& Btn_Active = widget<Button>("active");
  Button& Btn_Upcoming = widget<Button>("upcoming");
  Button& Btn_Pending = widget<Button>("pending");
  Button& Btn_Declared = widget<Button>("declared");
  engine::RoutineHandle counting_;
};
