#include "contests/contest_reward_notification.hpp"

#include "contests/cash_league_contest_handler.hpp"
#include "contests/zcl_share.hpp"
#include "core/config/core_config.hpp"
#include "engine/scene.hpp"
#include "presentation/sound/sfx_manager.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(ContestRewardNotification, ACTIONS(OnClickOK, OnClickShare))
ENGINE_COMPONENT(RewardData)

void ContestRewardNotification::Show(const std::vector<RewardInfo>& rewards) {
  status = rewards.empty() ? 0 : rewards.size() == 1 ? 1 : 2;
  if (status == 0) return;
  backdrop.show();
  SFXManager::instance->PlaySFX(SFXManager::instance->pianoEvent);
  later(2, [this, rewards] {
    if (status > 0) showPanel(rewards);
  });
}

void ContestRewardNotification::showPanel(const std::vector<RewardInfo>& rewards) {
  destroyChildren(contentParent);
  int total = 0;
  for (const RewardInfo& reward : rewards) {
    engine::build("contest_reward_row", contentParent).component<RewardData>().Set(reward);
    contests().viewedLeaderboardID.push_back(reward.leaderboardId);
    contests().setViewedContestID(reward.contestID);
    total += reward.winningAmount;
  }
  Img_campaign.sprite = status == 1 ? CashLeagueContestHandler::CampaignSprites(rewards.front().campaignID)
                                    : engine::ui::Sprite("icon/cup");
  Txt_totalWinnnings.text = (status == 1 ? "YOU WON: <color=#82FA45><b>₹" : "TOTAL EARNINGS: <color=#82FA45><b>₹") +
                            std::to_string(total) + "</b></color>";
  BTN_Share.setShown(CoreConfig::get().fbShareEnabled);
  rewardPanel.show();
}

void ContestRewardNotification::OnClickOK() {
  if (status == 0) return;
  rewardPanel.hide();
  backdrop.hide();
  status = 0;
  contests().UpdateRewardNotificationApi();
}

void ContestRewardNotification::OnClickShare() {
  if (CoreConfig::get().fbShareEnabled) ZCLShare::instance->Share(SharePoint::CASH_WIN);
}

void RewardData::Set(const RewardInfo& info) {
  contestName.text = info.contestName;
  rank.text = "#" + std::to_string(info.stats.userRank);
  score.text = std::to_string(info.stats.userBestScore);
  winningAmount.text = "₹" + std::to_string(info.winningAmount);
}
