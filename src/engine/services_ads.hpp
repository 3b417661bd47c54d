#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

/// Advertisements. A short card with a countdown stands in their place. While it shows the game is left alone: no
/// frames and no time pass, and nothing is heard.
namespace engine::ads {

/// Seconds until the card may be closed.
inline constexpr int kLength = 5;

/// Asks for something to show in a unit of the advertiser's account: the name of its source, or none. The card is
/// always there.
std::optional<std::string> load(std::string_view unit);
/// Answers `load` from now on; an empty one brings the card back.
void setNetwork(std::function<std::optional<std::string>(std::string_view unit)> network);

/// `closed` is called once the player has closed the card. False, and no call, where one is showing already.
bool show(std::function<void()> closed, int seconds = kLength);
bool isShowing();

/// Advances the card by one frame. `runFrame` calls this in place of a normal frame.
void step();

}  // namespace engine::ads
