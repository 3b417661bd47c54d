#pragma once

namespace engine {

/// Ends a game: every scene and what outlived them, then all that is global. The next one finds the platform as a
/// program finds it that has just started. Preferences belong to the data folder, and stay.
void endGame();

}  // namespace engine
