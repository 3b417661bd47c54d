#pragma once

#include <vector>

#include "contests/contest_records.hpp"
#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// Shows the prizes that the player has won in ended contests.
class ContestRewardNotification : public engine::Single<ContestRewardNotification> {
 public:
  bool IsActive() const { return status > 0; }
  void Show(const std::vector<RewardInfo>& rewardInfos);
  void OnClickOK();
  void OnClickShare();

 private:
  void showPanel(const std::vector<RewardInfo>& rewards);

  Widget& backdrop = dynamic_cast<Widget&>(object);
  Widget& rewardPanel = widget<Widget>("rewardPanel");
  Image& Img_campaign = widget<Image>("campaignImage");
  Text& Txt_totalWinnnings = widget<Text>("totalWinnings");
  Widget& contentParent = widget<Widget>("rewards");
  Button& BTN_Share = widget<Button>("share");
  /// What is shown: 0 nothing, 1 a single prize, 2 several.
  int status = 0;
};

/// The row of one prize.
class RewardData : public engine::Component {
 public:
  void Set(const RewardInfo& info);

 private:
  Text& contestName = widget<Text>("contestName");
  Text& rank = widget<Text>("rank");
  Text& score = widget<Text>("score");
  Text& winningAmount = widget<Text>("winningAmount");
};
