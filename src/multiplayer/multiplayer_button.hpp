#pragma once

#include "engine/component.hpp"

/// The main menu's button of the realtime matches: leads into their lobby.
class MultiplayerButton : public engine::Component {
 public:
  void OnClickMultiplayerButton();
};
