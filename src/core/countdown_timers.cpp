#include "core/countdown_timers.hpp"

#include <algorithm>
#include <cstdlib>

#include "core/app_config.hpp"
#include "core/qx_app_config.hpp"
#include "core/wait_for_real_seconds.hpp"
#include "engine/dates.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "engine/ui/read.hpp"
#include "pvp/pvp_manager.hpp"

using engine::dates::kTicksPerSecond;
namespace preferences = engine::preferences;

ENGINE_COMPONENT(QXTimerOriginal)
ENGINE_COMPONENT(OneShotTimerManager)
ENGINE_COMPONENT(TimerUI)
ENGINE_COMPONENT(TimerExample)

namespace {
constexpr const char* kPaused = "QxTimerOriginal-isPaused";
constexpr const char* kOneShotTimers = "OneShotTimerManager-json";
}  // namespace

void QXTimerOriginal::configure(const engine::Attributes& attributes) {
  const engine::ui::Reader read{attributes};
  read.text("timerName", timerName);
  read.number("updateRate", updateRate);
  read.number("countDown", countDown);
  read.number("startSettings", startSettings);
  read.number("maxCallsWhenClosed", maxCallsWhenClosed);
  read.flag("updateWhenClosed", updateWhenClosed);
}

void QXTimerOriginal::wake() {
  if (!QXTimerOriginalManager::AddTimer(*this)) return destroy();
  object.keepAcrossScenes();
}

void QXTimerOriginal::appPaused(bool paused) {
  const std::string key = "lastDate" + timerName;
  const std::int64_t now = engine::time::localTicks();
  if (paused) {
    const auto passed = static_cast<std::int64_t>(passedTime * static_cast<float>(kTicksPerSecond));
    return preferences::set(key, std::to_string(now - passed));
  }
  const std::int64_t begun =
      std::max<std::int64_t>(0, engine::text::toInteger(preferences::getText(key)).value_or(now));
  constexpr std::int64_t kMost = 1'000'000'000;
  appWasOffForSeconds = static_cast<int>(std::clamp((now - begun) / kTicksPerSecond, -kMost, kMost));
  numberOFTimesToCall = countDown > 0 ? appWasOffForSeconds / countDown : 0;
  if (updateWhenClosed) award(std::clamp(numberOFTimesToCall, 0, maxCallsWhenClosed), true);
  passedTime = static_cast<float>(appWasOffForSeconds + startSettings - numberOFTimesToCall * countDown);
  if (!updateRoutine) updateRoutine = run(tick(), engine::WhenHidden::goesOn);
}

engine::Routine QXTimerOriginal::tick() {
  while (true) {
    if (!isPaused()) {
      passedTime += static_cast<float>(updateRate);
      if (passedTime >= static_cast<float>(countDown)) {
        passedTime -= static_cast<float>(countDown);
        award(1, false);
      }
    }
    everyUpdate.raise();
    co_await WaitForRealSecondsNew(static_cast<float>(updateRate));
  }
}

void QXTimerOriginal::award(int times, bool calledWhenGameWasOff) {
  for (int i = 0; i < times; ++i) alarm.raise(calledWhenGameWasOff);
}

bool QXTimerOriginal::isPaused() const { return preferences::getInt(kPaused, 0) == 1; }
void QXTimerOriginal::setPaused(bool paused) {
  preferences::set(kPaused, paused ? 1 : 0);
  if (!paused) passedTime = 0;
}

void OneShotTimer::update(int deltaSeconds) {
  passedTime += static_cast<float>(deltaSeconds);
  if (passedTime >= static_cast<float>(countDown)) award(false);
  everySecondUpdate->raise();
}

void OneShotTimer::award(bool calledWhenGameWasOff) {
  isCompleted = true;
  alarm->raise(calledWhenGameWasOff);
}

void OneShotTimer::getRemainingHMS(int& hours, int& minutes, int& seconds) const {
  const int left = static_cast<int>(static_cast<float>(countDown) - passedTime);
  hours = left / 3600;
  minutes = left / 60 % 60;
  seconds = left % 60;
}

engine::Ref<OneShotTimerManager> OneShotTimerManager::instance;

void OneShotTimerManager::wake() { instance = this; }

std::shared_ptr<OneShotTimer> OneShotTimerManager::getNewTimer(std::string_view timerName, int countDown,
                                                               bool updateWhenClosed) {
  auto timer = std::make_shared<OneShotTimer>();
  timer->timerName = timerName;
  timer->countDown = countDown;
  timer->updateWhenClosed = updateWhenClosed;
  return allTimers.emplace_back(std::move(timer));
}

std::shared_ptr<OneShotTimer> OneShotTimerManager::getTimer(std::string_view timerName) const {
  for (const auto& timer : allTimers)
    if (timer->timerName == timerName) return timer;
  engine::logInfo("No SUCH TIMER or Expired");
  return nullptr;
}

void OneShotTimerManager::cancelTimer(std::string_view timerName) {
  const auto found = std::ranges::find(allTimers, timerName, [](const auto& timer) { return timer->timerName; });
  if (found != allTimers.end()) allTimers.erase(found);
}

void OneShotTimerManager::update() {
  t += engine::time::realDelta();
  if (t <= 1) return;
  t -= 1;
  UpdateWith(1);
}

void OneShotTimerManager::UpdateWith(int seconds) {
  for (const auto& timer : std::vector(allTimers)) {
    timer->update(seconds);
    if (timer->isCompleted) std::erase(allTimers, timer);
  }
}

namespace {
struct StoredTimers {
  std::vector<OneShotTimer> allTimers;
  FIELDS(allTimers)
};
}  // namespace

void OneShotTimerManager::appPaused(bool paused) {
  if (paused) {
    StoredTimers stored;
    for (const auto& timer : allTimers) stored.allTimers.push_back(*timer);
    return preferences::set(kOneShotTimers, engine::json::write(stored));
  }
  // Timers that are still here keep their identity, and with it their listeners.
  const auto stored = engine::json::read<StoredTimers>(preferences::getText(kOneShotTimers, "{}"));
  if (!stored) return;
  for (const OneShotTimer& old : stored->allTimers) {
    const auto same = std::ranges::find(allTimers, old.timerName, [](const auto& timer) { return timer->timerName; });
    const auto timer = same == allTimers.end() ? allTimers.emplace_back(std::make_shared<OneShotTimer>()) : *same;
    engine::json::read(*timer, engine::json::write(old));
  }
}

namespace {

void grantEnergyPoint() {
  constexpr int kFull = 5;
  EnergySystemHandler& energy = *EnergySystemHandler::instance;
  const int available = ++energy.energySystem.availableEnergy;
  if (available != kFull) {
    const double refill = QxAppConfig::config->energyRefillTime * 60 * static_cast<double>(kTicksPerSecond);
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
