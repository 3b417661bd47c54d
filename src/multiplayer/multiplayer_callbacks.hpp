#pragma once

#include <string_view>

#include "multiplayer/mp_state.hpp"

namespace Kova::Multiplayer {

/// What a realtime session calls.
class IMultiplayerCallbacks {
 public:
  virtual ~IMultiplayerCallbacks() = default;

  virtual void OnDataReceived(std::string_view data, MpState state) = 0;
  virtual void SendData(std::string_view data, MpState state) = 0;
  virtual void OnOpponentLeft(std::string_view playerName, int userId, bool isHardDisconnected) = 0;
  virtual void OnDisconnectedFromServer() = 0;
  virtual void OnReconnect() = 0;
};

}  // namespace Kova::Multiplayer
