#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "app/match_choice.hpp"

/// What the command line asks for.
namespace app {

struct Options {
  bool help = false;
  bool headless = false;
  bool trace = false;
  bool fullScreen = false;
  int width = 1280, height = 720;
  /// Empty at first: the first one of the game, or for a match at once that with nothing to be seen.
  std::string scene;
  std::string clip;    // the one that the viewer of movements opens with
  std::string lineUp;  // two sides to be looked at
  std::string data;

  // A picture or a recording instead of a game.
  std::string shot, sound;
  std::string film;      // pictures one after the other, in a folder
  float every = 0.5f;    // seconds between two of them
  std::string pictures;  // of all screens, in a folder
  /// Buttons to press before the picture, by text or name, with "/" between them.
  std::string press;
  std::string screen;      // to be seen over those of the scene
  float from = 0, at = 1;  // in seconds
  /// From where, at what and through which lens: seven numbers. Empty: as the game shows it.
  std::string eye;

  /// A match that is written down ball by ball.
  std::string score;
  /// The name of one whose results are drawn.
  std::string tournament;
  /// The franchise by whose eyes an auction is seen.
  std::string auction;

  std::uint64_t seed = 1;
  /// Played one after the other without a window, to compare them with real ones.
  int matches = 0;
  /// Realtime ones, each between two games.
  int pairs = 0;
  /// Processes that share them; 0: one for each core.
  int workers = 0;

  /// Begins at once, without the menu.
  bool playsAtOnce = false;
  MatchChoice match;

  /// Nothing of it may reach a player's saves.
  bool isDevelopers() const {
    return scene == "devtools" || (scene == "gallery" && isPlayed()) || !match.tests.empty();
  }
  /// Its data folder goes with it, so that it also runs beside a game.
  bool keepsNothing() const;
  /// In a window, with somebody before it.
  bool isPlayed() const {
    return !headless && shot.empty() && film.empty() && pictures.empty() && sound.empty() && score.empty() &&
           tournament.empty() && auction.empty();
  }
};

/// An option has been given a word that it does not know. Says which ones it knows.
struct UnknownWord : std::runtime_error {
  using std::runtime_error::runtime_error;
};

void checkWord(std::string_view option, std::string_view word, const std::vector<std::string>& known);

/// The five ways to bat and bowl, as the settings call them.
struct NamedControls {
  std::string_view name;
  Kova::Core::Common::ControlType controls;
};
inline constexpr std::array<NamedControls, 5> kControls{{
    {"classic", Kova::Core::Common::ControlType::CLASSIC},
    {"classic-hybrid", Kova::Core::Common::ControlType::CLASSIC_HYBRID},
    {"classic-pro", Kova::Core::Common::ControlType::CLASSIC_ADVANCE},
    {"joystick-pro", Kova::Core::Common::ControlType::JOYSTICK_PRO},
    {"joystick-master", Kova::Core::Common::ControlType::JOYSTICK_MASTER},
}};
/// Also "swipe" and "joystick", for the usual one of each kind. Throws `UnknownWord`.
Kova::Core::Common::ControlType controlsNamed(std::string_view name);

/// None where an argument is unknown or lacks its value; throws `UnknownWord`.
std::optional<Options> readOptions(std::span<char*> arguments);

}  // namespace app
