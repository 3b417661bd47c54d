#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "multiplayer/menu_reconnect_data.hpp"
#include "multiplayer/mp_state.hpp"

namespace Kova::Multiplayer {

/// A screen before the match that both players pass together: it ends once both are done with it.
class ScreenBase : public engine::Component {
 public:
  /// Its place in the lobby's order.
  const ManagerInternalState state;
  const std::string screenName;
  /// By player number.
  std::array<bool, 4> locks{};

  /// Only what is said about this screen reaches it.
  virtual void OnDataReceived(const std::string& data, MpState state, int playerno) = 0;
  virtual void SendData(const std::string& data, MpState state) = 0;
  /// Everything that the screens before it have decided is known.
  virtual void Show() = 0;
  virtual void Hide() { object.hide(); }
  /// This player is done. What he does is not undone, so that it is said once.
  virtual void LockInput();
  virtual void OnOpponentLeft() {}
  /// Called in each step once the time is over, and once both are done.
  virtual void OnTimeLimitExpire() {}
  virtual void OnDisconnectedFromServer() {}
  /// Shows what was chosen while this device was away.
  virtual void OnReconnect(const MenuReconnectData& /*data*/) {}

 protected:
  ScreenBase(ManagerInternalState place, std::string_view name) : state(place), screenName(name) {}

  /// Whoever is done sees it, and changes nothing any more. Both selectors and the squad have a button "next".
  static void close(engine::Object& selector);
  bool bothLocked() const { return locks[0] && locks[1]; }
  /// That player is done, as he says.
  void lock(int playerno);
  /// The next screen begins with nobody done.
  static void goOnTo(ManagerInternalState next);

  /// On the shared choices.
  bool hasAuthorityToInput = false;

 private:
  bool isLocking = false;
};

}  // namespace Kova::Multiplayer
