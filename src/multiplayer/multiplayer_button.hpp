#pragma once

#include "engine/component.hpp"

/// The main menu's button for realtime matches: opens their lobby.
class MultiplayerButton : public engine::Component {
 public:
  void OnClickMultiplayerButton();
};
