#pragma once

#include <functional>
#include <string_view>

#include "engine/global.hpp"

/// Chat between the two players of a realtime match. Nobody is there.
class PhotonChatManager {
 public:
  static inline engine::Global<PhotonChatManager> instance;

  /// A reaction of the computer opponent that waits for the next bowler.
  std::function<void()> sendChatToPlayerViaBot;

  void SetPlayersUsernameAndConnect(std::string_view /*ourName*/, std::string_view /*oppName*/) {}
  void SetupGoodLuckMessageToPlayerFromBot() {}
  void SendChatMessageForBoundary(bool /*isPlayerHitSixRuns*/) {}
  void SendChatMessageForOut() {}
  void SendChatMessageForCatchDrop() {}
};

/// The chat's panel.
class ChatUIHandler {
 public:
  static inline engine::Global<ChatUIHandler> instance;

  void EnableAndSetDefaultChatSystem() {}
};
