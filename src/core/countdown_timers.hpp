#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/qx_timer.hpp"
#include "engine/component.hpp"
#include "engine/event.hpp"
#include "engine/json.hpp"
#include "engine/ui/widget.hpp"

/// A countdown that starts again each time it runs out, and catches up with what it missed while the app was away.
class QXTimerOriginal : public engine::Component {
 public:
  std::string timerName = "qxTimerOriginal";
  // Seconds.
  int updateRate = 1;
  int countDown = 60;
  /// Added to the running count after a catch-up.
  int startSettings = 0;
  bool updateWhenClosed = true;
  int maxCallsWhenClosed = 100;
  /// (calledWhenGameWasOff)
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

/// A countdown that runs out once.
struct OneShotTimer {
  std::string timerName;
  int countDown = 0;
  std::shared_ptr<engine::Event<bool>> alarm = std::make_shared<engine::Event<bool>>();
  std::shared_ptr<engine::Event<>> everySecondUpdate = std::make_shared<engine::Event<>>();
  bool updateWhenClosed = false;
  float passedTime = 0;
  bool isCompleted = false;
  FIELDS(timerName, countDown, updateWhenClosed, passedTime, isCompleted)

  void update(int deltaSeconds);
  void award(bool calledWhenGameWasOff);
  void getRemainingHMS(int& hours, int& minutes, int& seconds) const;
};

/// Advances the one-shot timers once a second of real time, and keeps them while the app is in the background.
class OneShotTimerManager : public engine::Component {
 public:
  static engine::Ref<OneShotTimerManager> instance;

  std::vector<std::shared_ptr<OneShotTimer>> allTimers;

  std::shared_ptr<OneShotTimer> getNewTimer(std::string_view timerName, int countDown, bool updateWhenClosed);
  /// Null where there is none.
  std::shared_ptr<OneShotTimer> getTimer(std::string_view timerName) const;
  void cancelTimer(std::string_view timerName);
  void UpdateWith(int seconds);

 private:
  void wake() override;
  void update() override;
  void appPaused(bool paused) override;

  float t = 0;
};

/// Shows a span of time as days, hours, minutes and seconds, two digits each in a text of its own.
class TimerUI : public engine::Component {
 public:
  /// Ticks. The card mode's energy timer grants a point when its span has run out.
  void refreshBreakTimeUI(std::int64_t remaining, bool energyTimer);
  std::int64_t GetTimeSpan() const { return timeSpan; }

 private:
  using Digits = std::vector<engine::ui::Text*>;

  Digits daysText = widgets<engine::ui::Text>("days");
  Digits hoursText = widgets<engine::ui::Text>("hours");
  Digits minutesText = widgets<engine::ui::Text>("minutes");
  /// May be missing.
  Digits secondsText = widgets<engine::ui::Text>("seconds");
  std::int64_t timeSpan = 0;
};

/// Marks the place of a timer in a scene; it does nothing.
class TimerExample : public engine::Component {};
