#include "shell/widgets/timer_ui.hpp"

#include <cstdlib>

#include "core/qx_timer.hpp"
#include "engine/dates.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "pvp/card_mode_config.hpp"
#include "pvp/pvp_manager.hpp"

using engine::dates::kTicksPerSecond;
namespace preferences = engine::preferences;

ENGINE_COMPONENT(TimerUI)

namespace {

void grantEnergyPoint() {
  constexpr int kFull = 5;
  EnergySystemHandler& energy = *EnergySystemHandler::instance;
  const int available = ++energy.energySystem.availableEnergy;
  if (available != kFull) {
    const double refill = CardModeConfig::get().energyRefillTime * 60 * static_cast<double>(kTicksPerSecond);
    const std::int64_t now = QXTimer::instance ? QXTimer::instance->GetCurrentServerTime() : engine::time::localTicks();
    energy.nextRefilAt = now + static_cast<std::int64_t>(refill);
    energy.runTime = true;
  }
  preferences::set("EnergyLeft", available);
  CustomTeamManager::instance->EnableEnergy(available);
}

}  // namespace

void TimerUI::refreshBreakTimeUI(std::int64_t remaining, bool energyTimer) {
  if (energyTimer && remaining <= 0) grantEnergyPoint();
  timeSpan = remaining;
  const std::int64_t seconds = std::abs(remaining) / kTicksPerSecond;
  const auto show = [](const Digits& digits, std::int64_t number) {
    const std::string text = engine::text::padded(static_cast<int>(number), 2);
    for (std::size_t i = 0; i < digits.size() && i < 2; ++i) digits[i]->text = text[i];
  };
  show(daysText, seconds / 86'400);
  show(hoursText, seconds / 3600 % 24);
  show(minutesText, seconds / 60 % 60);
  show(secondsText, seconds % 60);
  if (energyTimer && seconds / 60 % 60 < 1) {
    engine::logInfo("Time is less than 1 min");
    show(minutesText, 1);
  }
}
