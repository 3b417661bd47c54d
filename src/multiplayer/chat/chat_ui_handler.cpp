#include "multiplayer/chat/chat_ui_handler.hpp"

#include "core/game_utility.hpp"
#include "engine/text.hpp"
#include "match/peer.hpp"
#include "multiplayer/chat/realtime_chat_manager.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"

using Kova::Multiplayer::ChatUIHandler;

ENGINE_COMPONENT(ChatUIHandler, ACTIONS(ToggleChatPanel, SelectEmojiPanel, SelectChatPanel, SendPrivateMessage))

namespace Kova::Multiplayer {

void ChatUIHandler::start() {
  HideReceivedMessageUIs();
  peer().isThere() ? EnableAndSetDefaultChatSystem() : object.hide();
}

/// Moves the chat button below the names that the toss shows, and closes the panel while cards cover it.
void ChatUIHandler::update() {
  constexpr float kBelowSides = 170;
  const CutScene* const scene = CutSceneManager::csm ? CutSceneManager::csm->activeCutScene.get() : nullptr;
  corner.offset.y = scene && scene->name == nameOf(CutSceneCode::TOSS) ? kBelowSides : 0;
  if (scene && !scene->symmetricGroups.empty()) mainChatPanel.hide();
  mainChatBtn.selected = mainChatPanel.isShown();
}

engine::ui::Sprite ChatUIHandler::ChatDictionary(const std::string& chatId) {
  constexpr int kItems = 16;
  const auto id = engine::text::toInt(chatId);
  return id && *id >= 1 && *id <= kItems ? engine::ui::Sprite("chat/" + std::to_string(*id)) : engine::ui::Sprite();
}

// The panel.

void ChatUIHandler::EnableAndSetDefaultChatSystem() {
  mainChatPanel.hide();
  SelectEmojiPanel();
}

void ChatUIHandler::select(bool emojis) {
  emojisPanel.setShown(emojis);
  chatMessagePanel.setShown(!emojis);
  emojiBtn.selected = emojis;
  chatMessageBtn.selected = !emojis;
}

void ChatUIHandler::ToggleChatPanel() {
  GameUtility::playButtonSound();
  mainChatPanel.setShown(!mainChatPanel.isShown());
  playerSideImage.hide();
}

void ChatUIHandler::SendPrivateMessage(int id) {
  GameUtility::playButtonSound();
  mainChatPanel.hide();
  RealtimeChatManager::instance->SendMessageToOpp(std::to_string(id));
}

// The bubbles.

void ChatUIHandler::SetupReceivedMessage(bool isOurs, const std::string& chatId) {
  if (!ChatDictionary(chatId)) return;
  isOurs ? SetPlayerChatUI(chatId) : SetReceivedChatUI(chatId);
  hiding.stop();
  hiding = later(2, [this] { HideReceivedMessageUIs(); });
}

void ChatUIHandler::SetPlayerChatUI(const std::string& chatId) {
  mainChatPanel.hide();
  playerSideImage.sprite = ChatDictionary(chatId);
  playerSideImage.show();
}

void ChatUIHandler::SetReceivedChatUI(const std::string& chatId) {
  oppSideImage.sprite = ChatDictionary(chatId);
  oppSideImage.show();
}

void ChatUIHandler::HideReceivedMessageUIs() {
  playerSideImage.hide();
  oppSideImage.hide();
}

}  // namespace Kova::Multiplayer
