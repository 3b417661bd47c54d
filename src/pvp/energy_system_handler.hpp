#pragma once

#include <cstdint>

#include "engine/event.hpp"
#include "engine/global.hpp"
#include "engine/json.hpp"

struct EnergySystem {
  int availableEnergy = 0;
  std::int64_t nextRefillAt = 0, lastRefillAt = 0;
  int refillAmount = 0, refillDuration = 0;
  int maxEnergy = 5;
  FIELDS(availableEnergy, nextRefillAt, lastRefillAt, refillAmount, refillDuration, maxEnergy)
};

/// The energy that matches with cards cost. One point comes back after each `energyRefillTime`, wherever the player is
/// meanwhile.
class EnergySystemHandler {
 public:
  static inline engine::Global<EnergySystemHandler> instance;

  EnergySystem energySystem;
  /// Ticks of the server's clock.
  std::int64_t nextRefilAt = 0;
  /// Another refill has been scheduled.
  bool runTime = false;
  /// The number of points, or the time to the next one, is another.
  engine::Event<> changed;
  /// The squad screen offers some to who has none; without it he is told to wait.
  engine::Event<> missing;

  EnergySystemHandler();

  bool isFull() const { return energySystem.availableEnergy == energySystem.maxEnergy; }
  bool has(int points);
  /// In whole minutes, as ticks; 0 once its time has come.
  std::int64_t timeToRefill();

  void UpdateEnergy(int amount);
  /// Also keeps it; more than a full set is lost.
  void setEnergy(int amount);
  /// To somebody who has none and wants to play.
  void offer();
  /// A match begins.
  void spend();
  /// Gives back what is due.
  void refill();

 private:
  static std::int64_t wholeWait();
  /// Also after a restart.
  void waitUntil(std::int64_t end);
};
