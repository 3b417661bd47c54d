#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "multiplayer/menu_reconnect_data.hpp"
#include "multiplayer/mp_state.hpp"

namespace Kova::Multiplayer {

/// A screen before the match that both players go through together. It ends when both are done.
class ScreenBase : public engine::Component {
 public:
  /// The screen's place in the order of the lobby.
  const ManagerInternalState state;
  const std::string screenName;
  /// By player number: true for a player who is done.
  std::array<bool, 4> locks{};

  /// Called only for messages that belong to this screen.
  virtual void OnDataReceived(const std::string& data, MpState state, int playerno) = 0;
  virtual void SendData(const std::string& data, MpState state) = 0;
  /// Opens the screen. Everything that was decided on the screens before is known by then.
  virtual void Show() = 0;
  virtual void Hide() { object.hide(); }
  /// Marks the user as done, and tells the other device. This cannot be undone, so that it is sent only once.
  virtual void LockInput();
  virtual void OnOpponentLeft() {}
  /// Called in each step after the time limit, and once both players are done.
  virtual void OnTimeLimitExpire() {}
  virtual void OnDisconnectedFromServer() {}
  /// Shows what was chosen while this device was disconnected.
  virtual void OnReconnect(const MenuReconnectData& /*data*/) {}

 protected:
  ScreenBase(ManagerInternalState place, std::string_view name) : state(place), screenName(name) {}

  /// Disables a selector and its "next" button, so that a player who is done can see it but change nothing.
  static void close(engine::Object& selector);
  bool bothLocked() const { return locks[0] && locks[1]; }
  /// Notes that this player is done.
  void lock(int playerno);
  /// Notes that the next screen begins, with no player done.
  static void goOnTo(ManagerInternalState next);

  /// True if this device makes the choices that count for both.
  bool hasAuthorityToInput = false;

 private:
  bool isLocking = false;
};

}  // namespace Kova::Multiplayer
