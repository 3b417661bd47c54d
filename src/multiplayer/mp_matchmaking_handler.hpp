#pragma once

#include <string>

namespace Kova::Multiplayer {

/// What one looks for in an opponent.
struct Filters {
  enum class No_Of_Players { P2, P4, Pf };
  enum class No_Of_Overs { O2, O5 };
};

/// How a search ended.
struct MatchMakingData {
  bool hasSucceeded = false;
  /// Why it did not.
  std::string reason{};
  /// The search was for one's own place in a match.
  bool isReconnectedMatch = false;
};

/// Looks for an opponent, or for the friend who knows the room's code, and takes a bot where nobody comes.
class MpMatchmakingHandler {
 public:
  static constexpr int maxPlayers = 2;

  /// Seconds until a bot comes.
  float MatchMakingTime = 60;
  /// The room's code.
  std::string sessionName;
  bool isBotMatch = false;

  /// 0 for 2 overs, 1 for 5.
  std::string GenerateRoomId(int overNumber);
  void StopMatchMakingCoroutine();
};

}  // namespace Kova::Multiplayer
