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

  engine::ui::Text& availableEnergy = widget<engine::ui::Text>("availableEnergy");
  std::vector<engine::ui::Widget*> bars = widgets<engine::ui::Widget>("bar");
  TimerUI& energyTimer = object.component<TimerUI>();
  engine::ui::Widget& countdown = widget<engine::ui::Widget>("countdown");
  engine::ui::Button& addEnergyButton = widget<engine::ui::Button>("addEnergyButton");
};
