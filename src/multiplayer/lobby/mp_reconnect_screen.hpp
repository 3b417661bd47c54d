#pragma once

#include "engine/component.hpp"

namespace Kova::Multiplayer {

/// Offers to return from the lobby to a match that was interrupted while the game was in the background.
class MPReconnectScreen : public engine::Component {
 public:
  void Reconnect();
  void close() { object.hide(); }
};

}  // namespace Kova::Multiplayer

/// Holds the question whether to return to such a match.
class MPMenu : public engine::Component {
 public:
  void ShowReconnectPrompt() { reconnectPrompt.show(); }
  void HideReconnectPrompt() { reconnectPrompt.hide(); }

 private:
  engine::Object& reconnectPrompt = anchor("reconnectPrompt");
};
