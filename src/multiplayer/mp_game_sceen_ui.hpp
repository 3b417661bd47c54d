#pragma once

#include <functional>

#include "engine/component.hpp"
#include "engine/global.hpp"

namespace Kova::Multiplayer {

/// Shows which of the two players is ready, and how long they may take.
class MPPlayerReadyStatus {
 public:
  /// Runs once when the time limit passes.
  std::function<void()> TimeExpliredAction;

  void setTimeLimit(float /*seconds*/) {}
  void setSubTimeLimit(float /*seconds*/) {}
  void UpdateState() {}
  /// Counts down, in real time, while the opponent is away.
  void StartDisconnectTimer(float /*maxtime*/, std::function<void()> /*action*/) {}
  void StopDisconnectTimer() {}
  void Show() {}
  void Hide() { TimeExpliredAction = nullptr; }
};

/// What a realtime match adds to the game's screen.
class MPGameSceenUI {
 public:
  static inline engine::Global<MPGameSceenUI> instance;

  MPPlayerReadyStatus* PlayerProfiles = &readyStatus;

 private:
  MPPlayerReadyStatus readyStatus;
};

/// Shows how long messages take.
class MPPingMeter : public engine::Component {
  void start() override;
};

}  // namespace Kova::Multiplayer
