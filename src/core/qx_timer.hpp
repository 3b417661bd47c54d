#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/event.hpp"
#include "engine/single.hpp"

/// The time that the game goes by, whatever the device's clock says: the server's, advanced in whole minutes and by the
/// time spent in the background. Dates and spans are 100-nanosecond ticks.
class QXTimer : public engine::Single<QXTimer> {
 public:
  std::string timerName = "qxTimer1";
  /// The minute alarm. (calledWhenGameWasOff)
  engine::Event<bool> alarm;
  engine::Event<> everyUpdate;
  /// Whatever counts down to a time of the server's must be shown anew.
  engine::Event<> countdownsChanged;
  /// (the server's time in whole minutes, whether it is the first since the start)
  engine::Event<std::int64_t, bool> serverTimeRead;
  engine::Event<> serverMissed;

  /// Stands still between two minute alarms.
  std::int64_t GetCurrentServerTime();
  /// Asks the server for the time; an unforced call only where none has been had yet.
  void GetTimeAPiCall(bool forcedCall);
  bool isPaused() const;
  void setPaused(bool paused);
  /// Seconds to the next minute alarm.
  int timeRemaining() const { return countDown - static_cast<int>(passedTime); }
  void award(int numberOFTimesToCall, bool calledWhenGameWasOff);

  /// A date as the game's servers write it: "26-12-2026 9:05:00 PM".
  static std::optional<std::int64_t> parseServerTime(std::string_view text);

  bool hasServerTime() const { return TimeAPiExecutedOnce; }
  /// The first answer is under way: until then the device's time stands in for it, which may be hours ahead.
  bool isAwaited() const { return isApiCallInprogress && !TimeAPiExecutedOnce; }

 private:
  void wake() override;
  void start() override;
  void appPaused(bool paused) override;
  engine::Routine tick();
  engine::Routine requestTime();
  bool takeReply(std::string_view body);

  int updateRate = 1;
  int countDown = 60;
  float passedTime = 0;
  std::int64_t serverTime = 0;
  std::int64_t timeSinceBeginning = 0;
  std::int64_t timeSinceLastApiCall = 0;
  std::int64_t pausedTime = 0;
  std::int64_t lastRequestAt = 0;
  std::int64_t goingInBgAt = 0;
  std::int64_t lastTick = 0;
  bool TimeAPiExecutedOnce = false;
  bool isApiCallInprogress = false;
  bool isCallingFromStart = false;
  engine::RoutineHandle updateRoutine;
};

/// The timers of one kind, by name.
template <class Timer>
class TimerManager {
 public:
  static inline std::vector<engine::Ref<Timer>> allTimers;

  /// False where one on an object of the same name is there.
  static bool AddTimer(Timer& timer) {
    std::erase_if(allTimers, [](const auto& other) { return !other; });
    for (const auto& other : allTimers)
      if (other->object.name == timer.object.name) return false;
    allTimers.emplace_back(timer);
    return true;
  }
  static Timer* getTimer(std::string_view timerName) {
    for (const auto& timer : allTimers)
      if (timer && timer->timerName == timerName) return timer;
    return nullptr;
  }
};
using QXTimerManager = TimerManager<QXTimer>;
