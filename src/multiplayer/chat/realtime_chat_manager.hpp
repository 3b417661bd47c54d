#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/single.hpp"

namespace Kova::Multiplayer {

/// Sends and receives the chat of a realtime match. A message is the number of an emoji or phrase. A bot comments on
/// the match, at most once before each ball.
class RealtimeChatManager : public engine::Single<RealtimeChatManager> {
 public:
  void SendMessageToOpp(std::string_view chatId);
  /// Shows a message as if the bot had sent it.
  static void SendMessageToPlayerByBot(const std::string& chatID);

  // Events that a bot may comment on. Only the last one before a ball counts.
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

  /// The bot's next message; empty for none.
  std::string sendChatToPlayerViaBot;
};

}  // namespace Kova::Multiplayer
