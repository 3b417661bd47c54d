#pragma once

#include <string_view>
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

  engine::ui::Widget& backdrop = dynamic_cast<engine::ui::Widget&>(object);
  engine::ui::Widget& rewardPanel = widget<engine::ui::Widget>("rewardPanel");
  engine::ui::Image& Img_campaign = widget<engine::ui::Image>("campaignImage");
  engine::ui::Text& Txt_totalWinnnings = widget<engine::ui::Text>("totalWinnings");
  engine::ui::Widget& contentParent = widget<engine::ui::Widget>("rewards");
  engine::ui::Button& BTN_Share = widget<engine::ui::Button>("share");
  /// What is shown: 0 nothing, 1 a single prize, 2 several.
  int status = 0;
};

/// The row of one prize.
class RewardData : public engine::Component {
 public:
  void Set(const RewardInfo& info);

 private:
  engine::ui::Text& contestName = widget<engine::ui::Text>("contestName");
  engine::ui::Text& rank = widget<engine::ui::Text>("rank");
  engine::ui::Text& score = widget<engine::ui::Text>("score");
  engine::ui::Text& winningAmount = widget<engine::ui::Text>("winningAmount");
};
