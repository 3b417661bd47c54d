#include "multiplayer/mp_matchmaking_handler.hpp"

namespace Kova::Multiplayer {

std::string MpMatchmakingHandler::GenerateRoomId(int /*overNumber*/) { return sessionName; }
void MpMatchmakingHandler::StopMatchMakingCoroutine() {}

}  // namespace Kova::Multiplayer
