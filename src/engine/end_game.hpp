#pragma once

namespace engine {

/// Ends a game: all scenes, objects that were kept across them, and all global objects. The next game starts as in a
/// new process. Preferences belong to the data folder and stay.
void endGame();

}  // namespace engine
