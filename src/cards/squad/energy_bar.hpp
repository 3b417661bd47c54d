#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "shell/widgets/timer_ui.hpp"

/// Shows the energy for matches with cards, and the time until the next point. The attribute `add` in `make` tells what
/// the plus button does.
class EnergyBar : public engine::Component {
 public:
  void EnableEnergy(int amount);
  void OpenEnergyStoreOnClikc();

 private:
  void enable() override;
  void disable() override;
  void refresh();

  Text& availableEnergy = widget<Text>("availableEnergy");
  std::vector<Widget*> bars = widgets<Widget>("bar");
  TimerUI& energyTimer = object.component<TimerUI>();
  Widget& countdown = widget<Widget>("countdown");
  Button& addEnergyButton = widget<Button>("addEnergyButton");
};
