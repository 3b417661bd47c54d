#include "core/timers/qx_timer.hpp"

#include <cstdlib>
#include <utility>

#include "core/config/core_config.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/game_utility.hpp"
#include "core/requests/game_apis.hpp"
#include "core/timers/stopwatch_timer.hpp"
#include "core/timers/wait_for_real_seconds.hpp"
#include "engine/dates.hpp"
#include "engine/http.hpp"
#include "engine/json.hpp"
#include "engine/preferences.hpp"
#include "engine/time.hpp"

using engine::dates::kTicksPerSecond;

ENGINE_COMPONENT(QXTimer)

namespace {

constexpr const char* kPaused = "QxTimer-isPaused";
constexpr std::int64_t kMinute = 60 * kTicksPerSecond;
/// Seconds. If the device's clock moved by more while the app was away, somebody has set it by hand.
constexpr std::int64_t kMostDrift = 1800;

void logTime(MyDebug::Said message, MyDebug::Said value = {}) { MyDebug::LogColor(message, value, "gray"); }

}  // namespace

std::optional<std::int64_t> QXTimer::parseServerTime(std::string_view text) {
  for (const char* form : {"dd-MM-yyyy h:mm:ss tt", "d-MM-yyyy h:mm:ss tt", "dd-MM-yyyy h:m:s tt", "d-M-yyyy h:m:s tt"})
    if (const auto ticks = engine::dates::parse(text, form)) return ticks;
  return std::nullopt;
}

void QXTimer::wake() {
  if (!QXTimerManager::AddTimer(*this)) return destroy();
}

void QXTimer::start() {
  serverTime = engine::time::localTicks();
  MyDebug::_log("Date time now is", engine::dates::format(serverTime, "dd-MM-yyyy HH:mm:ss"));
  if (updateRoutine) return;
  isCallingFromStart = true;
  GetTimeAPiCall(false);
  lastTick = engine::time::steadyTicks();
  updateRoutine = run(tick(), engine::WhenHidden::goesOn);
}

engine::Routine QXTimer::tick() {
  while (true) {
    const std::int64_t now = engine::time::steadyTicks();
    const std::int64_t since = now - std::exchange(lastTick, now);
    if (since > kMinute) {  // the machine slept
      pausedTime += since;
      countdownsChanged.raise();
    } else if (!isPaused()) {
      passedTime += static_cast<float>(static_cast<double>(since) / kTicksPerSecond);
      timeSinceBeginning += since;
      if (passedTime >= static_cast<float>(countDown)) {
        passedTime -= static_cast<float>(countDown);
        award(1, false);
      }
    }
    everyUpdate.raise();
    co_await WaitForRealSeconds(static_cast<float>(updateRate));
  }
}

void QXTimer::award(int numberOFTimesToCall, bool calledWhenGameWasOff) {
  for (int i = 0; i < numberOFTimesToCall; ++i) alarm.raise(calledWhenGameWasOff);
  timeSinceLastApiCall += kMinute;
  countdownsChanged.raise();
}

std::int64_t QXTimer::GetCurrentServerTime() {
  serverTime += timeSinceLastApiCall + pausedTime;
  timeSinceLastApiCall = pausedTime = 0;
  return serverTime;
}

void QXTimer::GetTimeAPiCall(bool forcedCall) {
  if (isApiCallInprogress || (TimeAPiExecutedOnce && !forcedCall))
    return logTime(
        "Dont send api call as call is executed once and this is not a forced call to update Time. , or there is "
        "already call in progress");
  run(requestTime(), engine::WhenHidden::goesOn);
}

engine::Routine QXTimer::requestTime() {
  if (!GameUtility::IsInternetAvailable()) {
    if (!isCallingFromStart) serverMissed.raise();
    isCallingFromStart = false;
    co_return;
  }
  isApiCallInprogress = true;
  const std::string address = GameAPIs::GetTimeAPIUrl();
  logTime("Time API ", address);
  const auto reply = co_await engine::http::send(
      engine::http::form(address, {{"partnerName", GameAPIs::partnerNameVal}}, CoreConfig::get().requestTimeout));
  isApiCallInprogress = false;
  if (!reply.failed()) {
    logTime("Time API , Got Response ====", reply.body);
    if (reply.body.empty() && !isCallingFromStart) serverMissed.raise();
    if (!reply.body.empty() && !takeReply(reply.body)) logTime("The server's time cannot be read");
  }
  isCallingFromStart = false;
}

bool QXTimer::takeReply(std::string_view body) {
  const auto reply = engine::json::parse(body);
  const auto time = reply ? parseServerTime((*reply)["serverTime"].asText()) : std::nullopt;
  if (!time) return false;
  TimeAPiExecutedOnce = true;
  lastRequestAt = timeSinceBeginning;
  serverTime = *time;
  timeSinceLastApiCall = pausedTime = 0;
  logTime("server time initialized");
  serverTimeRead.raise(*time - *time % kMinute, isCallingFromStart);
  countdownsChanged.raise();
  return true;
}

void QXTimer::appPaused(bool paused) {
  StopwatchTimer& stopwatch = *StopwatchTimer::instance;
  if (paused) {
    goingInBgAt = engine::time::localTicks();
    return stopwatch.StartTimer();
  }
  passedTime = 0;
  lastTick = engine::time::steadyTicks();
  stopwatch.EndTimer();
  const std::int64_t away = stopwatch.elapsedTime();
  stopwatch.ResetTimer();
  pausedTime += away * kTicksPerSecond;
  const std::int64_t byTheClock = goingInBgAt ? (engine::time::localTicks() - goingInBgAt) / kTicksPerSecond : 0;
  const std::int64_t interval = CoreConfig::get().timeAPIInterval;
  if (std::abs(away - byTheClock) > kMostDrift && interval > 0 &&
      timeSinceBeginning - lastRequestAt > interval * kTicksPerSecond)
    return GetTimeAPiCall(true);
  GetTimeAPiCall(false);
  countdownsChanged.raise();
}

bool QXTimer::isPaused() const { return engine::preferences::getInt(kPaused, 0) == 1; }
void QXTimer::setPaused(bool paused) {
  engine::preferences::set(kPaused, paused ? 1 : 0);
  if (!paused) passedTime = 0;
}
