#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "economy/prices/item_config.hpp"
#include "engine/json.hpp"
#include "engine/ordered_map.hpp"

/// A stadium's configuration: identity, place in the list, and its downloadable pack.
struct StadiumInfo {
  enum class StadiumSelectionState { LOCKED, UNLOCKED };
  enum class StadiumUnLockingType { OPEN_ALWAYS, SINGLEUSE_RV };

  std::string displayName;
  std::string stadiumName;
  /// For example "std_qen".
  std::string id;
  /// The stadium's place on the selection screen. A negative one keeps it off that screen.
  int orderIndex = 0;
  std::string downloadSize;
  std::string bundleUrl;
  int bundleVersion = 0;
  std::shared_ptr<ItemConfig> config;

  // These two are not stored.
  bool isDownloadInProgress = false;
  bool isStadiumAssetAssigned = false;

  FIELDS(displayName, stadiumName, id, orderIndex, downloadSize, bundleUrl, bundleVersion, config)

  // The stadiums that come with the game.
  static constexpr const char* kMaharashtra = "std_maharashtracricketasn";
  static constexpr const char* kQuenholt = "std_qen";
  static constexpr const char* kSoldra = "std_soldra";
  /// Returns the present id of a stadium. Saved data may still hold the older ids of the last two.
  static std::string_view currentId(std::string_view id);

  using Records = std::vector<std::shared_ptr<StadiumInfo>>;
  /// All stadiums by id, in the order of the configuration.
  static engine::OrderedMap<std::string, std::shared_ptr<StadiumInfo>> allStadiums;
  /// Replaces the list of stadiums. A stadium that is known already keeps its record, since a download may use it.
  static void SetAllStadiumConfigs(Records& records);
  /// Returns the stadium of a key, or a new record if the key is unknown.
  static std::shared_ptr<StadiumInfo> GetStadiumFromKey(std::string_view key);
  static Records initialiAndGetAllStadiums(std::string_view text);
};
