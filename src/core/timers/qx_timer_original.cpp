#include "core/timers/qx_timer_original.hpp"

#include <algorithm>

#include "core/timers/wait_for_real_seconds.hpp"
#include "engine/dates.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "engine/ui/read.hpp"

using engine::dates::kTicksPerSecond;
namespace preferences = engine::preferences;

ENGINE_COMPONENT(QXTimerOriginal)
ENGINE_COMPONENT(TimerExample)

namespace {
constexpr const char* kOriginalPaused = "QxTimerOriginal-isPaused";
}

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

bool QXTimerOriginal::isPaused() const { return preferences::getInt(kOriginalPaused, 0) == 1; }
void QXTimerOriginal::setPaused(bool paused) {
  preferences::set(kOriginalPaused, paused ? 1 : 0);
  if (!paused) passedTime = 0;
}
