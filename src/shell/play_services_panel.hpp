#pragma once

#include "engine/component.hpp"

/// The game services' buttons, of which only the sound is left.
class PlayServicesPanel : public engine::Component {
 public:
  static engine::Ref<PlayServicesPanel> instance;

  void leaderboardBtn();
  void achievementBtn();
  void signInBtn() {}
  void logOutBtn() {}
  void refreshUI() {}

 private:
  void wake() override { instance = this; }
};
