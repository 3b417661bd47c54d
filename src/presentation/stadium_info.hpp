#pragma once

#include <memory>
#include <string>

#include "economy/item_config.hpp"
#include "engine/json.hpp"

/// A stadium's configuration: identity, place in the list, and its downloadable pack.
struct StadiumInfo {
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
};
