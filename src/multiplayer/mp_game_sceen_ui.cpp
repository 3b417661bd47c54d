#include "multiplayer/mp_game_sceen_ui.hpp"

#include "match/peer.hpp"
#include "multiplayer/mp_player_ready_status.hpp"

using Kova::Multiplayer::MPGameSceenUI;
using Kova::Multiplayer::MPWaitingScreen;

ENGINE_COMPONENT(MPGameSceenUI)
ENGINE_COMPONENT(MPWaitingScreen)

void MPGameSceenUI::wake() {
  PlayerProfiles = object.getBelow<MPPlayerReadyStatus>();
  if (!peer().isThere()) return;
  PlayerProfiles->MakeIndexMap();
  PlayerProfiles->SetAvatarImages();
}

void MPGameSceenUI::OpenWaitingScreen(std::string_view message, std::string_view header) {
  WaitingScreen.show();
  WaitingScreen.component<MPWaitingScreen>().SetMessage(message, header);
}

void MPWaitingScreen::SetMessage(std::string_view msg, std::string_view header) {
  Header.text = header;
  WaitMessage.text = msg;
}
