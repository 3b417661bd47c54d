#include "hud/custom_timer.hpp"

#include <algorithm>
#include <charconv>

#include "engine/dates.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/routine.hpp"
#include "engine/time.hpp"

namespace preferences = engine::preferences;

ENGINE_COMPONENT(CustomTimer)

namespace {

constexpr std::string_view kTimers = "Saved_Timers_Json", kLeftAt = "sysTimeString";
/// Marks a stored date as local time, in its two upper bits.
constexpr std::uint64_t kLocal = std::uint64_t{2} << 62;

std::uint64_t dateCode() { return static_cast<std::uint64_t>(engine::time::localTicks()) | kLocal; }

}  // namespace

int CustomeTimerMAJ::getSeconds() {
  if (seconds < 1) {
    timeSinceLastCheck += waitingInterval;
    seconds = 60;
  }
  return --seconds;
}

void CustomeTimerMAJ::secondsInBackground(int n) {
  for (int i = 0; i < n; ++i) {
    getSeconds();
    if (isOver()) return;
  }
}

void CustomTimer::wake() { listRefresh(); }

void CustomTimer::start() { run(tick()); }

engine::Routine CustomTimer::tick() {
  while (true) {
    pass();
    co_await engine::realSeconds(1);
  }
}

/// Lets one second pass for each countdown. A countdown that runs out ends the loop; those behind it go on a second
/// later.
void CustomTimer::pass() {
  for (CustomeTimerMAJ& timer : timerList) {
    timer.getSeconds();
    if (timer.timerKey == currentUITimerKey) {
      timeSpanForUI = std::chrono::minutes(timer.getFinalBreakTime());
      mltCountdown = std::chrono::seconds(timer.seconds);
    }
    if (!timer.isOver()) continue;
    timerList.erase(timerList.begin() + (&timer - timerList.data()));
    return saveTimers();
  }
}

void CustomTimer::setBreakTime(std::string_view key, int minutes) {
  currentUITimerKey = key;
  timeSpanForUI = {};
  if (preferences::getInt(key, 1) == 0) return engine::logInfo("this break has been taken");
  if (std::ranges::find(timerList, key, &CustomeTimerMAJ::timerKey) == timerList.end()) {
    timerList.push_back({.timerKey = std::string(key), .breakTime = minutes});
    preferences::set(key, 0);
  }
  saveTimers();
}

void CustomTimer::videoReward() {
  const bool isKnown =
      std::erase_if(timerList, [this](auto& timer) { return timer.timerKey == currentUITimerKey; }) > 0;
  if (isKnown) saveTimers();
  if (!isKnown && !timerList.empty()) return;
  timeSpanForUI = {};
  mltCountdown = {};
}

void CustomTimer::awardWaitedTime(int seconds) {
  for (CustomeTimerMAJ& timer : timerList) timer.secondsInBackground(seconds);
}

void CustomTimer::saveTimers() const { preferences::set(kTimers, engine::json::write(SavedTimers{timerList})); }

void CustomTimer::listRefresh() {
  const auto stored = engine::json::read<SavedTimers>(preferences::getText(kTimers, "{}"));
  timerList = stored ? stored->timerListToBeSaved : std::vector<CustomeTimerMAJ>();
}

void CustomTimer::getAppOffTime() {
  const std::string text = preferences::getText(kLeftAt);
  preferences::remove(kLeftAt);  // the time away counts only once
  std::uint64_t code = dateCode();
  std::from_chars(text.data(), text.data() + text.size(), code);
  const auto leftAt = static_cast<std::int64_t>(code & ~(std::uint64_t{3} << 62));
  constexpr std::int64_t kWeek = 7 * 86'400;
  const std::int64_t seconds = (engine::time::localTicks() - leftAt) / engine::dates::kTicksPerSecond;
  awardWaitedTime(static_cast<int>(std::clamp<std::int64_t>(seconds, 0, kWeek)));
}

void CustomTimer::appPaused(bool paused) {
  if (!paused) return getAppOffTime();
  preferences::set(kLeftAt, std::to_string(dateCode()));
  saveTimers();
}
