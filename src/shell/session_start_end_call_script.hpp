#pragma once

#include <string>

#include "engine/component.hpp"
#include "engine/per_game.hpp"

/// Ends the analytics' session when the game goes to the background, and starts one when it is launched or comes back.
class SessionStartEndCallScript : public engine::Component {
 public:
  /// True once the break of a Test that is on the screen has been reported.
  static inline engine::PerGame<bool> isInningShown = false;

 private:
  void wake() override { isInningShown = false; }
  void appPaused(bool paused) override;
  /// Sets `currentScreen`. A scene without a name for the analytics leaves it unchanged.
  void noteScreen();

  std::string currentScreen;
};
