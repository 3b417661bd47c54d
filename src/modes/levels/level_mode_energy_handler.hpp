#pragma once

#include <cstdint>
#include <optional>

#include "engine/global.hpp"

/// Energy that a level costs: a point each. One comes back every five minutes of the server's time.
class LevelModeEnergyHandler {
 public:
  static inline engine::Global<LevelModeEnergyHandler> instance;

  static constexpr int maxEnergy = 5;
  int currentEnergy = 0;
  /// Ticks until the next point comes back, as it was at the last `UpdateEnergyTimer`.
  std::int64_t timeSpan = 0;

  LevelModeEnergyHandler();

  bool isFull() const { return currentEnergy == maxEnergy; }
  /// Takes the point of a match. Whoever calls has made sure that there is one.
  void spend();
  void fill();
  void UpdateEnergy(int amount);
  /// Gives back what is due.
  void UpdateEnergyTimer();

 private:
  void set(int energy);
  void startRefill();
  static void RefreshUI();

  /// None is as good as now.
  std::optional<std::int64_t> nextRefileAt;
};
