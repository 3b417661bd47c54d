#pragma once

#include <cstdint>
#include <optional>

#include "engine/global.hpp"

/// The player's energy for the level career. Each match costs one point; one point comes back every five minutes of the
/// server's time.
class LevelModeEnergyHandler {
 public:
  static inline engine::Global<LevelModeEnergyHandler> instance;

  static constexpr int maxEnergy = 5;
  int currentEnergy = 0;
  /// Ticks until the next point comes back, as it was at the last `UpdateEnergyTimer`.
  std::int64_t timeSpan = 0;

  LevelModeEnergyHandler();

  bool isFull() const { return currentEnergy == maxEnergy; }
  /// Takes one point for a match. The caller has checked that there is one.
  void spend();
  void fill() { set(maxEnergy); }
  void UpdateEnergy(int amount);
  /// Adds the points that have come back since the last call, and updates `timeSpan`.
  void UpdateEnergyTimer();

 private:
  void set(int energy);
  void startRefill();
  static void RefreshUI();

  /// When the next point comes back, in ticks of the server's time. Nothing counts as now.
  std::optional<std::int64_t> nextRefileAt;
};
