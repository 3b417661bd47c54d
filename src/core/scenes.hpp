#pragma once

#include <string_view>

/// The scenes that the game opens by name. A new scene needs a file in `resources/scenes/` and a name here, and a row
/// in `scenes.cpp` if it has more than the menu's tune.
namespace scenes {

inline constexpr std::string_view splash = "splashCricket", menu = "MainMenu", match = "GameScene", lobby = "MpMenu",
                                  auction = "VAZ Auction Room", loading = "LoadingScreen";

/// What a scene sounds like before anything happens in it.
enum class Sound { menuTune, crowd, ofItsOwn };

/// Data that takes much memory and stays loaded when a scene ends. Each is one bit.
enum Stock : unsigned {
  none = 0,
  dressedPlayers = 1,
  cricketersMeshes = 2,
  grounds = 4,
  auctionRoom = 8,
};

struct Needs {
  std::string_view scene;
  Sound sound = Sound::menuTune;
  /// The picture of the loading screen on the way to the scene and back; that screen then shows no messages. Empty: the
  /// screen depends on the match.
  std::string_view loadingPicture;
  /// The `Stock` that is unloaded on the way to the scene.
  unsigned frees = none;
  /// The `Stock` that is loaded again on the way to the scene.
  unsigned brings = none;
};

/// The needs of any scene. One without a row in the table gets the defaults.
const Needs& needsOf(std::string_view scene);

/// True where this version of the game has such a scene.
bool exists(std::string_view scene);

}  // namespace scenes
