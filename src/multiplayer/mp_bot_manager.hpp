#pragma once

namespace Kova::Multiplayer {

/// The computer opponents of a realtime match. There are none.
class MPBotManager {
 public:
  static MPBotManager* instance;

  void StartUmpireCoroutine() {}
};
inline MPBotManager* MPBotManager::instance = new MPBotManager;

/// One computer opponent.
class MPPlayerBot {
 public:
  /// 1 after a win of the user, else -1.
  static void UpdateMatchHistory(int /*result*/) {}
};

}  // namespace Kova::Multiplayer
