#include "multiplayer/mp_game_sceen_ui.hpp"

using Kova::Multiplayer::MPPingMeter;

ENGINE_COMPONENT(MPPingMeter)
