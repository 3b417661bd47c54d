#pragma once

#include "engine/component.hpp"

/// Handles the back key during a match, when no screen on top handles it.
class InGameReturnButtonHandler : public engine::Component {
 public:
  /// Pauses the match, unless a cutscene plays.
  void UpdateHandler();
  /// Tells the player that he can't go back, or when he can pause. For screens that cannot be left backwards.
  void refuse();
};
