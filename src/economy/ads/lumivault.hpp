#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/at.hpp"
#include "engine/json.hpp"
#include "engine/per_game.hpp"

/// Whether advertising services are available, and whether an advertisement is open.
struct SwitchKill {
  static inline engine::PerGame<bool> IsLvAdsAvailable = false;
  static inline engine::PerGame<bool> IsAdShowing = false;
};

namespace LumivaultData {

enum class AdPlacement { AdPlacementTop, AdPlacementBottom };
enum class AdType { Banner, Full, More, Video };

/// Chooses the network for one type of advertisement at one event of the game.
struct AdItemSettings {
  /// The name of the event, such as "OnPauseMenu" or "OnCustomSetting".
  std::string event;
  /// An advertisement is due at every n-th event; 0 means never.
  int showAfterCount = 0;
  /// The number of events since the last advertisement.
  int counter = 0;
  /// The items to choose from. Each is in the list as often as its weight says.
  std::vector<std::string> pool;

  bool isCustom() const { return event.starts_with("OnCustom"); }
  /// Counts one event. Returns the item that is due, or an empty text.
  std::string showAdItem();
};

/// Our own configuration of advertisements: which network's item is due at an event of the game, and which one replaces
/// it where it fails to load. There are such networks on phones only.
class Lumivault {
 public:
  /// Always null on a desktop.
  static Lumivault* getInstance() { return nullptr; }
  static void onPlayingG(AdPlacement /*placement*/) { raise("OnPlaying"); }
  static void onPauseMenuG(AdPlacement /*placement*/) { raise("OnPauseMenu"); }
  static void onGameoverG(AdPlacement /*placement*/) { raise("OnGameOver"); }
  static void onCustomEventG(std::string_view event, AdPlacement /*placement*/) { raise(event); }

  /// The accounts with the networks, as in the property list: `constants["Admob"]["appID"]`.
  engine::json::Value constants;

  /// Reads the configuration from a property list. Returns false where the text is none; then no advertisement is ever
  /// due.
  bool readPList(std::string_view text);
  /// The items that are due at this event, at most one for each type.
  std::vector<std::string> onEvent(std::string_view event);

  void HandleAdSuccess(AdType type);
  /// The next item to try after one has failed; empty where all have failed.
  std::string HandleAdFailedFallBack(AdType type);

 private:
  struct Ads {
    std::vector<AdItemSettings> items;
    /// The items that replace a failed one, in the order in which they are tried.
    std::vector<std::string> fallBack;
    /// The index of the item in `fallBack` that was tried last; -1 before the first.
    int fallBackOrder = -1;
    /// The item that is being loaded; empty once it has loaded.
    std::string requested;
  };

  static void raise(std::string_view event);
  Ads& of(AdType type) { return engine::at(ads_, type); }

  std::array<Ads, 4> ads_;
};

}  // namespace LumivaultData
