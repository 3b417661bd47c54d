#pragma once

#include <string>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

namespace Kova::Multiplayer {

/// The chat of a realtime match: a panel of faces and words to say, and a bubble for what each player says.
class ChatUIHandler : public engine::Single<ChatUIHandler> {
 public:
  /// The picture of an item; none for an id that there is not.
  static engine::ui::Sprite ChatDictionary(const std::string& chatId);

  /// Closed, with the faces in front.
  void EnableAndSetDefaultChatSystem();
  void SelectEmojiPanel() { select(true); }
  void SelectChatPanel() { select(false); }
  void ToggleChatPanel();
  void SendPrivateMessage(int id);
  /// Somebody has said something: it can be seen for two seconds.
  void SetupReceivedMessage(bool isOurs, const std::string& chatId);
  // The bubbles stay until they are hidden.
  void SetPlayerChatUI(const std::string& chatId);
  void SetReceivedChatUI(const std::string& chatId);
  void HideReceivedMessageUIs();
  void EnableDisablePlayersChat(bool shouldEnable) { mainChatBtn.interactable = shouldEnable; }

 private:
  using Image = engine::ui::Image;
  using Widget = engine::ui::Widget;

  void start() override;
  void update() override;
  void select(bool emojis);

  /// Where one opens it.
  Widget& corner = widget<Widget>("corner");
  engine::ui::Button& mainChatBtn = widget<engine::ui::Button>("mainChatBtn");
  Widget& mainChatPanel = widget<Widget>("mainChatPanel");
  Widget& emojisPanel = widget<Widget>("emojisPanel");
  Widget& chatMessagePanel = widget<Widget>("chatMessagePanel");
  engine::ui::Button& emojiBtn = widget<engine::ui::Button>("emojiBtn");
  engine::ui::Button& chatMessageBtn = widget<engine::ui::Button>("chatMessageBtn");
  Image& playerSideImage = widget<Image>("playerSideImage");
  Image& oppSideImage = widget<Image>("oppSideImage");
  engine::RoutineHandle hiding;
};

}  // namespace Kova::Multiplayer
