#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/single.hpp"

namespace Kova::Multiplayer {

/// Carries what the players of a realtime match say to each other, each thing by the number of its picture. A bot has
/// its own thoughts about the match, and tells one before the next ball.
class RealtimeChatManager : public engine::Single<RealtimeChatManager> {
 public:
  void SendMessageToOpp(std::string_view chatId);
  /// As if the bot had sent it.
  static void SendMessageToPlayerByBot(const std::string& chatID);

  // What the bot may have to say about. The last thing counts.
  void SetupGoodLuckMessageToPlayerFromBot();
  void SendChatMessageForBoundary(bool isPlayerHitSixRuns);
  void SendChatMessageForOut();
  void SendChatMessageForCatchDrop();

 private:
  void start() override;
  static void OnPrivateMessage(const std::string& message, int sender);
  void listenForBot();
  void bowlerWaits();

  static bool ShouldCallFunction(int probability);
  void plan(const std::vector<int>& items);

  /// What the bot will say; empty for nothing.
  std::string sendChatToPlayerViaBot;
};

}  // namespace Kova::Multiplayer
