#pragma once

#include "engine/single.hpp"

/// The game services' buttons, of which only the sound is left.
class PlayServicesPanel : public engine::Single<PlayServicesPanel> {
 public:
  void leaderboardBtn();
  void achievementBtn();
  void signInBtn() {}
  void logOutBtn() {}
  void refreshUI() {}
};
