#include <algorithm>
#include <vector>

#include "cards/energy_system_handler.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "shell/widgets/timer_ui.hpp"

/// Shows the energy for matches with cards, and the time until the next point. The attribute `add` in `make` tells what
/// the plus button does.
class EnergyBar : public engine::Component {
 public:
  void EnableEnergy(int amount) {
    const int most = static_cast<int>(bars.size());
    const int shown = std::min(amount, most);
    availableEnergy.text = std::to_string(shown);
    for (int i = 0; i < most; ++i) bars[static_cast<std::size_t>(i)]->setShown(i < shown);
    countdown.setShown(shown < most);
    addEnergyButton.interactable = shown < most;
  }

  void OpenEnergyStoreOnClikc() { EnergySystemHandler::instance->offer(); }

 private:
  void enable() override {
    EnergySystemHandler::instance->changed.join(*this, &EnergyBar::refresh);
    refresh();
  }

  void disable() override { EnergySystemHandler::instance->changed.leave(*this); }

  void refresh() {
    EnergySystemHandler& energy = *EnergySystemHandler::instance;
    energy.refill();
    if (!energy.isFull()) energyTimer.refreshBreakTimeUI(energy.timeToRefill(), true);
    EnableEnergy(energy.energySystem.availableEnergy);
  }

  Text& availableEnergy = widget<Text>("availableEnergy");
  std::vector<Widget*> bars = widgets<Widget>("bar");
  TimerUI& energyTimer = object.component<TimerUI>();
  Widget& countdown = widget<Widget>("countdown");
  Button& addEnergyButton = widget<Button>("addEnergyButton");
};

ENGINE_COMPONENT(EnergyBar, ACTIONS(OpenEnergyStoreOnClikc))
