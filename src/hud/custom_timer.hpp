#pragma once

#include <chrono>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"
#include "engine/single.hpp"

/// One countdown of whole minutes.
struct CustomeTimerMAJ {
  std::string timerKey;
  int breakTime = 0;
  /// Minutes credited whenever `seconds` starts again.
  int waitingInterval = 1;
  int timeSinceLastCheck = 0;
  int seconds = 60;
  FIELDS(timerKey, breakTime, waitingInterval, timeSinceLastCheck, seconds)

  /// Lets one second pass. Returns what is left of the current minute.
  int getSeconds();
  /// Lets `n` seconds pass, or fewer if the countdown runs out.
  void secondsInBackground(int n);
  bool isOver() const { return breakTime - timeSinceLastCheck < 1; }
  int getFinalBreakTime() const { return isOver() ? 0 : breakTime - timeSinceLastCheck; }
};

struct SavedTimers {
  std::vector<CustomeTimerMAJ> timerListToBeSaved;
  FIELDS(timerListToBeSaved)
};

/// Counts down the breaks of a Test, also while the game is away. Each key starts a countdown only once.
class CustomTimer : public engine::Single<CustomTimer> {
 public:
  std::vector<CustomeTimerMAJ> timerList;
  /// The countdown that is shown, and what is left of it.
  std::string currentUITimerKey;
  std::chrono::minutes timeSpanForUI{0};
  std::chrono::seconds mltCountdown{0};

  void setBreakTime(std::string_view key, int minutes);
  /// Ends the countdown on the screen: the player has watched a video to skip the break.
  void videoReward();
  void awardWaitedTime(int seconds);
  void saveTimers() const;
  void listRefresh();
  void getAppOffTime();

 private:
  void wake() override;
  void start() override;
  void appPaused(bool paused) override;
  engine::Routine tick();
  void pass();
};
