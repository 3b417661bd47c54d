#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/event.hpp"
#include "engine/json.hpp"
#include "engine/single.hpp"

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

/// Advances the one-shot timers once a second of real time, and stores them while the app is in the background.
class OneShotTimerManager : public engine::Single<OneShotTimerManager> {
 public:
  std::vector<std::shared_ptr<OneShotTimer>> allTimers;

  std::shared_ptr<OneShotTimer> getNewTimer(std::string_view timerName, int countDown, bool updateWhenClosed);
  /// The timer with this name, or null.
  std::shared_ptr<OneShotTimer> getTimer(std::string_view timerName) const;
  void cancelTimer(std::string_view timerName);
  void UpdateWith(int seconds);

 private:
  void update() override;
  void appPaused(bool paused) override;

  float t = 0;
};
