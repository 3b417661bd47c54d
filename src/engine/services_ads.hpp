#pragma once

#include <functional>

/// Advertisements. A short card with a countdown stands in their place. While it shows the game is left alone: no
/// frames and no time pass, and nothing is heard.
namespace engine::ads {

/// Seconds that the card shows; only then it may be closed.
inline constexpr int kLength = 5;

/// `closed` is called once the player has closed the card. False, and no call, where one is showing already.
bool show(std::function<void()> closed);
bool isShowing();

/// In place of a frame, by `runFrame`.
void step();

}  // namespace engine::ads
