#pragma once

#include <functional>
#include <string_view>

/// Chat between the two players of a realtime match. Nobody is there.
class PhotonChatManager {
 public:
  static PhotonChatManager* instance;

  /// A reaction of the computer opponent that waits for the next bowler.
  std::function<void()> sendChatToPlayerViaBot;

  void SetPlayersUsernameAndConnect(std::string_view /*ourName*/, std::string_view /*oppName*/) {}
  void SetupGoodLuckMessageToPlayerFromBot() {}
  void SendChatMessageForBoundary(bool /*isPlayerHitSixRuns*/) {}
  void SendChatMessageForOut() {}
  void SendChatMessageForCatchDrop() {}
};
inline PhotonChatManager* PhotonChatManager::instance = new PhotonChatManager;

/// The chat's panel.
class ChatUIHandler {
 public:
  static ChatUIHandler* instance;

  void EnableAndSetDefaultChatSystem() {}
};
inline ChatUIHandler* ChatUIHandler::instance = new ChatUIHandler;
