#pragma once

#include <string_view>

/// The scenes that the game goes to by name. A new one is a file in `resources/scenes/`, a name here, and a row in
/// `scenes.cpp` where it needs more than the menu's tune.
namespace scenes {

inline constexpr std::string_view splash = "splashCricket", menu = "MainMenu", match = "GameScene", lobby = "MpMenu",
                                  auction = "VAZ Auction Room", loading = "LoadingScreen";

/// What is heard in a scene by itself.
enum class Sound { menuTune, crowd, ofItsOwn };

/// What takes much memory and outlives a scene.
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
  /// Of the loading screen on the way there and back, which then has no messages. Empty: it goes by the match.
  std::string_view loadingPicture;
  /// Made room of on the way there.
  unsigned frees = none;
  /// Brought up anew on the way there.
  unsigned brings = none;
};

/// Of any scene, in the table or not.
const Needs& needsOf(std::string_view scene);

/// This version of the game has it.
bool exists(std::string_view scene);

}  // namespace scenes
