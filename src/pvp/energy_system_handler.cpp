#include "pvp/energy_system_handler.hpp"

#include <fmt/format.h>

#include "core/modal_panel.hpp"
#include "core/my_debug.hpp"
#include "engine/dates.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"
#include "pvp/card_clock.hpp"
#include "pvp/card_mode_config.hpp"

namespace dates = engine::dates;
namespace preferences = engine::preferences;

namespace {

constexpr std::string_view kEnergyLeft = "EnergyLeft", kNextEnergyTime = "NextEnergyTime";
constexpr std::string_view kRefillTime = "yyyy-MM-dd HH:mm:ss";

}  // namespace

EnergySystemHandler::EnergySystemHandler() {
  energySystem.availableEnergy = preferences::getInt(kEnergyLeft);
  if (!isFull()) nextRefilAt = dates::parse(preferences::getText(kNextEnergyTime), kRefillTime).value_or(0);
}

std::int64_t EnergySystemHandler::wholeWait() {
  return static_cast<std::int64_t>(CardModeConfig::get().energyRefillTime * 60 *
                                   static_cast<double>(dates::kTicksPerSecond));
}

std::int64_t EnergySystemHandler::timeToRefill() {
  const std::int64_t end = card_clock::endOf(wholeWait(), nextRefilAt);
  if (end != nextRefilAt) waitUntil(end);
  return card_clock::inWholeMinutes(nextRefilAt - card_clock::now());
}

void EnergySystemHandler::waitUntil(std::int64_t end) {
  nextRefilAt = end;
  preferences::set(kNextEnergyTime, dates::format(end, kRefillTime));
}

void EnergySystemHandler::UpdateEnergy(int amount) {
  energySystem.availableEnergy = amount;
  MyDebug::_log("Energy amount is ", amount);
  changed.raise();
}

void EnergySystemHandler::setEnergy(int amount) {
  preferences::set(kEnergyLeft, amount);
  UpdateEnergy(amount);
}

void EnergySystemHandler::offer() {
  if (!missing.empty()) return missing.raise();
  ModalPanel::Instance().Alert(
      "Out of Energy",
      fmt::format(
          "1 Point of energy refills in every {} minutes. \nWait for your Energy to refill or spend coins to buy "
          "a full set instantly.",
          engine::text::number(CardModeConfig::get().energyRefillTime)),
      {});
}

void EnergySystemHandler::spend() {
  if (isFull()) waitUntil(card_clock::now() + wholeWait());
  setEnergy(energySystem.availableEnergy - 1);
}

void EnergySystemHandler::refill() {
  if (energySystem.availableEnergy >= energySystem.maxEnergy) return;
  if (energySystem.availableEnergy + 1 != energySystem.maxEnergy) {
    waitUntil(card_clock::now() + wholeWait());
    runTime = true;
  }
  setEnergy(energySystem.availableEnergy + 1);
}
