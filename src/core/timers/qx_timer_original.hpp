#pragma once

#include <string>

#include "core/timers/qx_timer.hpp"
#include "engine/component.hpp"
#include "engine/event.hpp"

/// A countdown that starts again each time it runs out, and catches up with what it missed while the app was away.
class QXTimerOriginal : public engine::Component {
 public:
  std::string timerName = "qxTimerOriginal";
  // In seconds: the time between two updates, and the length of the countdown.
  int updateRate = 1;
  int countDown = 60;
  /// Seconds added to `passedTime` after the timer has caught up.
  int startSettings = 0;
  bool updateWhenClosed = true;
  int maxCallsWhenClosed = 100;
  /// Raised each time the countdown runs out; true where that happened while the app was away.
  engine::Event<bool> alarm;
  engine::Event<> everyUpdate;

  int appWasOffForSeconds = 0;
  int numberOFTimesToCall = 0;
  float passedTime = 0;

  void configure(const engine::Attributes& attributes) override;
  bool isPaused() const;
  void setPaused(bool paused);
  int timeRemaining() const { return countDown - static_cast<int>(passedTime); }
  void award(int times, bool calledWhenGameWasOff);

 private:
  void wake() override;
  void appPaused(bool paused) override;
  engine::Routine tick();

  engine::RoutineHandle updateRoutine;
};

using QXTimerOriginalManager = TimerManager<QXTimerOriginal>;

/// An empty component that marks a timer's place in a scene.
class TimerExample : public engine::Component {};
