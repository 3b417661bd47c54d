#include "cards/squad/energy_bar.hpp"

#include <algorithm>

#include "cards/energy_system_handler.hpp"

ENGINE_COMPONENT(EnergyBar, ACTIONS(OpenEnergyStoreOnClikc))

void EnergyBar::enable() {
  EnergySystemHandler::instance->changed.join(*this, &EnergyBar::refresh);
  refresh();
}
void EnergyBar::disable() { EnergySystemHandler::instance->changed.leave(*this); }

void EnergyBar::refresh() {
  EnergySystemHandler& energy = *EnergySystemHandler::instance;
  energy.refill();
  if (!energy.isFull()) energyTimer.refreshBreakTimeUI(energy.timeToRefill(), true);
  EnableEnergy(energy.energySystem.availableEnergy);
}

void EnergyBar::EnableEnergy(int amount) {
  const int most = static_cast<int>(bars.size());
  const int shown = std::min(amount, most);
  availableEnergy.text = std::to_string(shown);
  for (int i = 0; i < most; ++i) bars[static_cast<std::size_t>(i)]->setShown(i < shown);
  countdown.setShown(shown < most);
  addEnergyButton.interactable = shown < most;
}

void EnergyBar::OpenEnergyStoreOnClikc() { EnergySystemHandler::instance->offer(); }
