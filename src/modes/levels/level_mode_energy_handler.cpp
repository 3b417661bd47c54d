#include "modes/levels/level_mode_energy_handler.hpp"

#include <algorithm>

#include "core/debugging/my_debug.hpp"
#include "core/player/game_profile_manager.hpp"
#include "core/player/user_preferences.hpp"
#include "core/timers/qx_timer.hpp"
#include "engine/dates.hpp"
#include "engine/preferences.hpp"
#include "modes/levels/level_genration_handler.hpp"

namespace dates = engine::dates;
namespace preferences = engine::preferences;

namespace {

constexpr std::int64_t kMinutesForPoint = 5;
constexpr const char* kRefillKey = "energyNextRefileTime";
constexpr const char* kDateTime = "dd-MM-yyyy HH:mm:ss";

std::int64_t now() { return QXTimer::instance->GetCurrentServerTime(); }

}  // namespace

LevelModeEnergyHandler::LevelModeEnergyHandler()
    : currentEnergy(std::clamp(preferences::getInt(GamePlayerPrefs::CurrentEnergyValue), 0, maxEnergy)),
      nextRefileAt(dates::parse(preferences::getText(kRefillKey), kDateTime)) {}

void LevelModeEnergyHandler::spend() {
  if (isFull()) startRefill();
  set(currentEnergy - 1);
}

void LevelModeEnergyHandler::UpdateEnergyTimer() {
  const bool isSetUp = preferences::getInt("economyInfographic2") != 0;
  if (isFull() || !isSetUp || QXTimer::instance->isAwaited() ||
      GameProfileManager::instance->currentUser->IsOrphanUser())
    return RefreshUI();

  // Limits the wait to one point's time: without a server, `now()` is this machine's clock, which may be set back.
  nextRefileAt = std::min(nextRefileAt.value_or(now()), now() + kMinutesForPoint * dates::kTicksPerMinute);
  timeSpan = *nextRefileAt - now();
  const std::int64_t minutes = timeSpan / dates::kTicksPerMinute;
  if (minutes > 0) return RefreshUI();
  UpdateEnergy(static_cast<int>(std::clamp<std::int64_t>(-minutes / kMinutesForPoint, 1, maxEnergy)));
}

void LevelModeEnergyHandler::UpdateEnergy(int amount) {
  const int energy = std::min(currentEnergy + std::min(amount, maxEnergy), maxEnergy);
  // saves the time before the energy: if the game is killed in between, no point comes back twice
  if (energy < maxEnergy) {
    startRefill();
    timeSpan = *nextRefileAt - now();
    MyDebug::_log("Next refill time is ", dates::date(*nextRefileAt).minute);
  }
  set(energy);
  RefreshUI();
}

void LevelModeEnergyHandler::set(int energy) {
  currentEnergy = energy;
  preferences::set(GamePlayerPrefs::CurrentEnergyValue, energy);
}

void LevelModeEnergyHandler::startRefill() {
  nextRefileAt = now() + kMinutesForPoint * dates::kTicksPerMinute;
  preferences::set(kRefillKey, dates::format(*nextRefileAt, kDateTime));
}

void LevelModeEnergyHandler::RefreshUI() {
  if (LevelGenrationHandler::isShown()) LevelGenrationHandler::instance->UpdateEnergyUI();
}
