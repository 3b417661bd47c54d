#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/at.hpp"
#include "engine/json.hpp"
#include "engine/per_game.hpp"

/// What the advertising services can do at the moment.
struct SwitchKill {
  static inline engine::PerGame<bool> IsLvAdsAvailable = false;
  static inline engine::PerGame<bool> IsAdShowing = false;
};

namespace LumivaultData {

enum class AdPlacement { AdPlacementTop, AdPlacementBottom };
enum class AdType { Banner, Full, More, Video };

/// Which networks' items one type of advertisement draws from at one event.
struct AdItemSettings {
  /// "OnPauseMenu", "OnCustomSetting".
  std::string event;
  /// Draws at every n-th event; 0 never does.
  int showAfterCount = 0;
  /// Events since it last drew.
  int counter = 0;
  /// Each item as often as its weight.
  std::vector<std::string> pool;

  bool isCustom() const { return event.starts_with("OnCustom"); }
  /// Counts the event; empty where nothing is due.
  std::string showAdItem();
};

/// The house's own configuration of advertisements: which network's item is due at an event of the game, and which
/// comes next where one has failed to load. Such networks are on phones alone.
class Lumivault {
 public:
  /// None on a desktop.
  static Lumivault* getInstance() { return nullptr; }
  static void onPlayingG(AdPlacement /*placement*/) { raise("OnPlaying"); }
  static void onPauseMenuG(AdPlacement /*placement*/) { raise("OnPauseMenu"); }
  static void onGameoverG(AdPlacement /*placement*/) { raise("OnGameOver"); }
  static void onCustomEventG(std::string_view event, AdPlacement /*placement*/) { raise(event); }

  /// The networks' accounts, as the list has them: `constants["Admob"]["appID"]`.
  engine::json::Value constants;

  /// From a property list; false, and nothing is due at any event, where it is none.
  bool readPList(std::string_view text);
  /// The items that are due, one for each type at most.
  std::vector<std::string> onEvent(std::string_view event);

  void HandleAdSuccess(AdType type);
  /// The item to try in its place; empty where all have failed.
  std::string HandleAdFailedFallBack(AdType type);

 private:
  struct Ads {
    std::vector<AdItemSettings> items;
    /// In the order in which they are tried.
    std::vector<std::string> fallBack;
    /// The one that was tried last; -1 at first.
    int fallBackOrder = -1;
    /// Empty once it has loaded.
    std::string requested;
  };

  static void raise(std::string_view event);
  Ads& of(AdType type) { return engine::at(ads_, type); }

  std::array<Ads, 4> ads_;
};

}  // namespace LumivaultData
