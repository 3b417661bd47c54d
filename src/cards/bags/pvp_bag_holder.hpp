#pragma once

#include <string_view>
#include <vector>

#include "core/bag_kinds.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "shell/widgets/timer_ui.hpp"

/// A slot for a bag on the main screen. It is empty, or holds a bag that waits or that can be opened.
class PVPBagHolder : public engine::Component {
 public:
  CricketBagIds bag = CricketBagIds::none;

  void refresh();
  /// `bagStatusText` decides how it looks: "OPEN NOW", "UNLOCK" or "READY".
  void BagUpdate(const engine::ui::Sprite& art, const engine::ui::Sprite& bagStatus, std::string_view bagStatusText);
  /// Shows whether the bag can be opened by now.
  void BagCheck();
  void UpdateBagForOpen();
  void UpdateBagWhileTimerRun();
  void OpenBag();

 private:
  Widget& bagContainer = widget<Widget>("bagContainer");
  Widget& noBagContainer = widget<Widget>("noBagContainer");
  Widget& timerContainer = widget<Widget>("timerContainer");
  Image& bagImage = widget<Image>("bagImage");
  Image& currentStatus = widget<Image>("currentStatus");
  Text& currentStatusText = widget<Text>("currentStatusText");
  Text& buttonText = widget<Text>("buttonText");
  Widget& moreBadge = widget<Widget>("moreBadge");
  TimerUI& timer = object.component<TimerUI>();
};

/// The three slots for bags on the main screen. They are hidden until the player has cards.
class PVPBagHolderManager : public engine::Component {
 private:
  void wake() override;
  void start() override;
  void refresh();
  void askAboutWon();
  void makeRoom();

  Widget& slots = widget<Widget>("slots");
  std::vector<PVPBagHolder*> bags;
};
