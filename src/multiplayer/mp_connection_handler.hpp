#pragma once

#include <cstdint>
#include <string_view>

#include "engine/routine.hpp"
#include "multiplayer/away_notice.hpp"

namespace Kova::Multiplayer {

class MpManager;

/// Brings this device back into a match that it has dropped out of, and gives the match up where that takes too long or
/// happens too often.
class MpConnectionHandler {
 public:
  explicit MpConnectionHandler(MpManager& manager) : manager_(manager) {}
  MpConnectionHandler(const MpConnectionHandler&) = delete;

  /// Drops of this match so far.
  int disconnectCount = 0;
  /// Is in the match's session.
  bool isSelfConnectedToServer = false;

  /// In each frame of the session.
  void step();
  void OnDisconnectedFromServer();
  /// Minimised or suspended, or back again.
  void appPaused(bool isPaused);
  /// One attempt has come to nothing.
  void knockFailed(bool isServerSilent) {
    hasFailed_ = true;
    isServerGone_ = isServerSilent;
  }
  void hasReturned();
  /// The match is over for this device.
  void end();

 private:
  engine::Routine TryToReconnectSoft();
  engine::Routine knock();
  void runOutOfTime();
  bool hasNobodyWon() const;
  void giveUp(std::string_view title, std::string_view why, std::string_view button, std::string_view reason);
  void report(std::string_view state) const;

  MpManager& manager_;
  AwayNotice notice_{56};
  engine::RoutineHandle softReconnectionRunning_, countdown_;
  bool hasFailed_ = false;
  /// It has not answered to the last attempt.
  bool isServerGone_ = false;

  // On a clock that also runs while the game does not.
  std::int64_t DisconnectTime_ = 0, pausedAt_ = 0;
  /// The last frame, and between which two the game had stood still for long, as when the machine sleeps.
  std::int64_t steppedAt_ = 0, fellAsleepAt_ = 0, wokeAt_ = 0;
  /// Of the last stay in the background; 0 where that has been counted.
  double secondsPaused_ = 0;
  bool isGameLostFocus_ = false;
};

}  // namespace Kova::Multiplayer
