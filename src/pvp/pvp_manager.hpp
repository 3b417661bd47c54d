#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/global.hpp"
#include "pvp/card.hpp"

/// State of the card mode. It is not being played, and no result waits to be sent.
class PvPManager {
 public:
  static inline engine::Global<PvPManager> instance;

  bool isUserPlayingPvPMode = false;
  /// Name of the picture on the profile badge.
  std::string userProfilePic;
  // One card for each place in the side.
  std::vector<std::shared_ptr<Card>> yourTeamCards;
  std::vector<std::shared_ptr<Card>> oppoTeamCards;

  bool GetMatchUpdatePending() const { return false; }
  void UpdateBagDropTimer() {}
  void getDashboardData(bool /*isSilentcall*/) {}
  /// From the text in which it is kept.
  void readCardCollection(const std::string& /*json*/) {}
  void UpdateEnergyTimerUI() {}
  void SetPvpUserProfile(const auto& /*profile*/, bool /*onLogout*/) {}
};

/// Posts the result of a match with cards and shows what it earned. None is played.
class PvpResultScreen {
 public:
  static inline engine::Global<PvpResultScreen> instance;

  void GoToResultScreen() {}
};

/// Energy that a match with cards costs.
class EnergySystemHandler {
 public:
  static inline engine::Global<EnergySystemHandler> instance;

  struct EnergySystem {
    int availableEnergy = 5;
    int maxEnergy = 5;
  };

  EnergySystem energySystem;
  /// 100-nanosecond ticks.
  long long nextRefilAt = 0;
  /// The refill's countdown is running.
  bool runTime = false;
};

/// The squad's screen of the card mode.
class CustomTeamManager {
 public:
  static inline engine::Global<CustomTeamManager> instance;

  void EnableEnergy(int /*amount*/) {}
};

/// The card mode's search for an opponent.
class PvPMatchMaking {
 public:
  static inline engine::Global<PvPMatchMaking> inst;

  /// Name of the opponent's picture.
  std::string oppoProfileImageFB;
};

/// The bags that matches have dropped. There are none yet.
class PVPBagsManager {
 public:
  static inline engine::Global<PVPBagsManager> instance;

  bool isProSlotOpen = true;
  bool isChampSlotOpen = true;
  bool isStarSlotOpen = true;
};
