#pragma once

#include <cstdint>
#include <string_view>

#include "engine/routine.hpp"
#include "multiplayer/away_notice.hpp"

namespace Kova::Multiplayer {

class MpManager;

/// Reconnects this device to its match, and gives the match up if that takes too long or happens too often.
class MpConnectionHandler {
 public:
  explicit MpConnectionHandler(MpManager& manager) : manager_(manager) {}
  MpConnectionHandler(const MpConnectionHandler&) = delete;

  /// How often the connection was lost in this match.
  int disconnectCount = 0;
  /// True while this device is in the match's session.
  bool isSelfConnectedToServer = false;

  /// Called in each frame of the session.
  void step();
  void OnDisconnectedFromServer();
  /// Called when the game goes to the background or comes back.
  void appPaused(bool isPaused);
  /// Called after a failed attempt to reconnect.
  void knockFailed(bool isServerSilent) {
    hasFailed_ = true;
    isServerGone_ = isServerSilent;
  }
  void hasReturned();
  /// True soon after such a long absence that the opponent may have won by it just before the return.
  bool hasReturnedLate() const;
  /// Gives the match up, because the players were apart for too long.
  void runOutOfTime();
  /// Stops all attempts: the match is over for this device.
  void end();

 private:
  engine::Routine TryToReconnectSoft();
  engine::Routine knock();
  bool hasNobodyWon() const;
  void giveUp(std::string_view title, std::string_view why, std::string_view button, std::string_view reason);
  void report(std::string_view state) const;

  MpManager& manager_;
  AwayNotice notice_{56};
  engine::RoutineHandle softReconnectionRunning_, countdown_;
  bool hasFailed_ = false;
  /// True if the server did not answer the last attempt.
  bool isServerGone_ = false;

  // In ticks of a clock that also runs while the game is suspended.
  std::int64_t DisconnectTime_ = 0, pausedAt_ = 0, returnedAt_ = 0;
  /// The time of the last frame; and, after a long gap between two frames (the machine was asleep), the start and end
  /// of the gap.
  std::int64_t steppedAt_ = 0, fellAsleepAt_ = 0, wokeAt_ = 0;
  /// Length of the last stay in the background; 0 once it was counted.
  double secondsPaused_ = 0;
  bool isGameLostFocus_ = false;
};

}  // namespace Kova::Multiplayer
