#pragma once

#include <string>
#include <vector>

#include "core/config/config.hpp"

/// Settings of the contests and of their pop-up.
struct ContestConfig : Config<ContestConfig> {
  bool enableZclButton = false;
  // In seconds.
  float zclRewardNotificationRefreshTime = 0;
  float zclContestleaderboardRefreshTime = 60;
  float zclMonthlyWeeklyLeaderboardRefreshTime = 60;
  int cashLeagueBannerTime = 6;
  bool allowFraudPost = false;
  std::vector<std::string> ZCLimageURL = std::vector<std::string>(5);
  std::string playBtnTextZLM = "PLAY";
  std::string rulesHeadingZLM = "MATCH RULES";

  bool ZLM_popup_enabled = true;
  int ZLM_popup_frequency = 1;
  std::string ZLM_popup_title = "Cash League!";
  std::string ZLM_popup_body = "Cash League is LIVE Now \n Play to Win Real Cash!";
  std::string ZLM_popup_playBtn = "PLAY";
  std::string ZLM_popup_skipBtn = "SKIP";
  bool ZLM_popup_quick = true;
  bool ZLM_popup_test = true;
  bool ZLM_popup_tournment = true;
  bool ZLM_popup_customtour = true;
  bool ZLM_popup_live = true;
  bool ZLM_popup_career = true;

  FIELDS(enableZclButton, zclRewardNotificationRefreshTime, zclContestleaderboardRefreshTime,
         zclMonthlyWeeklyLeaderboardRefreshTime, cashLeagueBannerTime, allowFraudPost, ZCLimageURL, playBtnTextZLM,
         rulesHeadingZLM, ZLM_popup_enabled, ZLM_popup_frequency, ZLM_popup_title, ZLM_popup_body, ZLM_popup_playBtn,
         ZLM_popup_skipBtn, ZLM_popup_quick, ZLM_popup_test, ZLM_popup_tournment, ZLM_popup_customtour, ZLM_popup_live,
         ZLM_popup_career)

  void changed() override;
};
