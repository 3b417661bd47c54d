#pragma once

#include <array>
#include <string>

#include "engine/component.hpp"
#include "multiplayer/menu_reconnect_data.hpp"
#include "multiplayer/mp_state.hpp"

namespace Kova::Multiplayer {

/// A screen before the match that both players pass together: it ends once both are done with it.
class ScreenBase : public engine::Component {
 public:
  /// By player number.
  std::array<bool, 4> locks{};
  std::string screenName;

  virtual void OnDataReceived(const std::string& data, MpState state, int playerno) = 0;
  virtual void SendData(const std::string& data, MpState state) = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  /// This player is done.
  virtual void LockInput() { SendData("True", MpState::Locked); }
  virtual void OnOpponentLeft() {}
  /// Called in each step once the time is over, and once both are done.
  virtual void OnTimeLimitExpire() {}
  virtual void OnDisconnectedFromServer() {}
  /// Shows what was chosen while this device was away.
  virtual void OnReconnect(const MenuReconnectData& /*data*/) {}

 protected:
  bool hasAuthorityToInput = false;
};

}  // namespace Kova::Multiplayer
