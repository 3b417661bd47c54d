#pragma once

#include <functional>

/// Advertisements. A short card with a countdown stands in their place; game time stands still while it shows.
namespace engine::ads {

/// Seconds that the card shows; only then it may be closed.
inline constexpr int kLength = 5;

/// `closed` is called once the player has closed the card. False, and no call, where one is showing already.
bool show(std::function<void()> closed);
bool isShowing();

}  // namespace engine::ads
