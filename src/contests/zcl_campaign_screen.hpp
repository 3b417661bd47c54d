#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// Shows the time that is left until a moment, and then has the lists of contests rebuilt.
class CampaignStatusUtility : public engine::Component {
 public:
  /// Starts the countdown to `target`, in ticks, UTC.
  void Init(std::int64_t target);

 private:
  engine::Routine countDown(std::int64_t target);

  Text& Txt_timeCounter = widget<Text>("timeCounter");
  engine::RoutineHandle running_;
};

/// A card with the rule of a campaign, over the campaign's tile. Only one is open at a time; a press closes it.
class ZCLCampaignInfo : public engine::Component {
 public:
  void Set(std::string_view campaignTitle, std::string_view infoBody);
  void Reveal();
  /// Closes the card: at once if the screen changes, otherwise it fades.
  void OnTap(bool screenChange);
  void close() { OnTap(false); }

 private:
  Text& txtTitle = widget<Text>("infoTitle");
  Text& txtBody = widget<Text>("infoBody");
  Widget& card = dynamic_cast<Widget&>(object);
};

enum class CampaignStatus : int { LIVE, UPCOMING, PENDING, NONE };

/// The tile of a campaign on the first screen.
class ZCLCampaignStatus : public engine::Component {
 public:
  int CampaignId = 0;
  CampaignStatus campaignStatus = CampaignStatus::NONE;

  void OnClickInfo();
  static std::string GetInfo(int campaignId);
  void updateCampaignActiveStatus();

 private:
  void configure(const engine::Attributes& attributes) override;
  void wake() override;
  void enable() override;

  Image& Img_logo = widget<Image>("logo");
  Text& title = widget<Text>("title");
  Widget& live = widget<Widget>("statusLive");
  Widget& upcoming = widget<Widget>("statusUpcoming");
};

/// The contests' first screen: the player's name and balance, and the five campaigns.
class ZCLCampaignScreen : public engine::Single<ZCLCampaignScreen> {
 public:
  engine::Ref<ZCLCampaignInfo> activeInfo;
  /// The state of each campaign. Empty until the tiles have filled it; before that a press does nothing.
  std::map<int, CampaignStatus> Dict_campaignStatus;

  void OnClickCampaignBattingMaestro();
  void OnClickCampaign6King();
  void OnClickCampaign4King();
  void OnClickCampaign1Champion();
  void OnClickCampaignPartnership();
  static void InactiveToast();
  void OnClickViewHistory();
  void OnClickWallet();
  void OnClickHallOfFame();
  void closeInfo();

 private:
  void enable() override;
  void disable() override { Dict_campaignStatus.clear(); }
  static void _OnWalletClick();
  static void _OnClickHallOfFame();
  void openCampaign(int campaignID, std::string_view event);

  Text& userName = widget<Text>("userName");
  Image& userImage = widget<Image>("userImage");
  Text& playMoney = widget<Text>("playMoney");
};
