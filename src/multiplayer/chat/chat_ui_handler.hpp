#pragma once

#include <string>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

namespace Kova::Multiplayer {

/// The chat of a realtime match: a panel of emojis and phrases to send, and a bubble for what each player has sent.
class ChatUIHandler : public engine::Single<ChatUIHandler> {
 public:
  /// The picture of an item; none for an id that there is not.
  static engine::ui::Sprite ChatDictionary(const std::string& chatId);

  /// Closes the panel and selects the emojis.
  void EnableAndSetDefaultChatSystem();
  void SelectEmojiPanel() { select(true); }
  void SelectChatPanel() { select(false); }
  void ToggleChatPanel();
  void SendPrivateMessage(int id);
  /// Shows an emoji or phrase that a player has sent, for two seconds.
  void SetupReceivedMessage(bool isOurs, const std::string& chatId);
  // Show a bubble until `HideReceivedMessageUIs`.
  void SetPlayerChatUI(const std::string& chatId);
  void SetReceivedChatUI(const std::string& chatId);
  void HideReceivedMessageUIs();
  void EnableDisablePlayersChat(bool shouldEnable) { mainChatBtn.interactable = shouldEnable; }

 private:
  void start() override;
  void update() override;
  void select(bool emojis);

  /// The part of the screen with the button that opens the panel.
  Widget& corner = widget<Widget>("corner");
  Button& mainChatBtn = widget<Button>("mainChatBtn");
  Widget& mainChatPanel = widget<Widget>("mainChatPanel");
  Widget& emojisPanel = widget<Widget>("emojisPanel");
  Widget& chatMessagePanel = widget<Widget>("chatMessagePanel");
  Button& emojiBtn = widget<Button>("emojiBtn");
  Button& chatMessageBtn = widget<Button>("chatMessageBtn");
  Image& playerSideImage = widget<Image>("playerSideImage");
  Image& oppSideImage = widget<Image>("oppSideImage");
  engine::RoutineHandle hiding;
};

}  // namespace Kova::Multiplayer
