#pragma once

#include <string>

#include "engine/component.hpp"
#include "engine/per_game.hpp"

/// Ends the analytics' session when the game is put aside, and starts one as it is launched or taken up again.
class SessionStartEndCallScript : public engine::Component {
 public:
  /// The break of a Test that is on the screen has been reported.
  static inline engine::PerGame<bool> isInningShown = false;

 private:
  void wake() override { isInningShown = false; }
  void appPaused(bool paused) override;
  /// A scene that has no name for the analytics leaves the last one.
  void noteScreen();

  std::string currentScreen;
};
