#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "economy/item_config.hpp"
#include "engine/json.hpp"
#include "engine/ordered_map.hpp"

/// A stadium's configuration: identity, place in the list, and its downloadable pack.
struct StadiumInfo {
  enum class StadiumSelectionState { LOCKED, UNLOCKED };
  enum class StadiumUnLockingType { OPEN_ALWAYS, SINGLEUSE_RV };

  std::string displayName;
  std::string stadiumName;
  /// "std_qen"
  std::string id;
  /// A negative one keeps the stadium off the selection screen.
  int orderIndex = 0;
  std::string downloadSize;
  std::string bundleUrl;
  int bundleVersion = 0;
  std::shared_ptr<ItemConfig> config;

  // While the game runs.
  bool isDownloadInProgress = false;
  bool isStadiumAssetAssigned = false;

  FIELDS(displayName, stadiumName, id, orderIndex, downloadSize, bundleUrl, bundleVersion, config)

  // The stadiums that come with the game.
  static constexpr const char* kMaharashtra = "std_maharashtracricketasn";
  static constexpr const char* kQuenholt = "std_qen";
  static constexpr const char* kSoldra = "std_soldra";
  /// Older names of the last two still come in.
  static std::string_view currentId(std::string_view id);

  using Records = std::vector<std::shared_ptr<StadiumInfo>>;
  /// By id, in the order of the configuration.
  static engine::OrderedMap<std::string, std::shared_ptr<StadiumInfo>> allStadiums;
  /// A stadium that is known keeps its record, for which a download may be under way.
  static void SetAllStadiumConfigs(Records& records);
  /// A new record where the key is unknown.
  static std::shared_ptr<StadiumInfo> GetStadiumFromKey(std::string_view key);
  static Records initialiAndGetAllStadiums(std::string_view text);
};
