#pragma once

#include <string_view>
#include <vector>

#include "engine/global.hpp"
#include "multiplayer/mp_state.hpp"

namespace Kova::Multiplayer {

/// One computer opponent.
class MPPlayerBot {
 public:
  /// 1 after a win of the user, else -1.
  static void UpdateMatchHistory(int /*result*/) {}
  void RpcSendData(std::string_view /*data*/, MpState /*state*/) {}
};

/// The computer opponents of a realtime match. There are none.
class MPBotManager {
 public:
  static inline engine::Global<MPBotManager> instance;

  std::vector<MPPlayerBot> bots;

  void StartUmpireCoroutine() {}
};

}  // namespace Kova::Multiplayer
