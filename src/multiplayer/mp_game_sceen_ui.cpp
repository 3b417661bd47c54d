#include "multiplayer/mp_game_sceen_ui.hpp"

#include "match/peer.hpp"

using Kova::Multiplayer::MPPingMeter;

ENGINE_COMPONENT(MPPingMeter)

void MPPingMeter::start() { object.setShown(peer().isThere()); }
