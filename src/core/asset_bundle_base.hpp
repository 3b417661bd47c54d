#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/component.hpp"

namespace engine {
class AssetPack;
class PackRequest;
}  // namespace engine

/// The entry of one downloadable pack.
struct AssetBundleData {
  std::string downloadSize;
  std::string bundleUrl;
  int bundleVersion = 0;
  std::string id;
  bool isDownloadInProgress = false;
  bool isAssetAssigned = false;
};

/// Fetches one kind of downloadable pack.
class AssetBundleBase : public engine::Component {
 public:
  std::shared_ptr<engine::AssetPack> loadedAssetBundle;
  bool IsDownloadInprogress = false;
  bool bundleLoaded = false;
  std::string bundleName;

  virtual engine::Routine DownloadAssetBundle(std::string bundleName) = 0;
  virtual engine::Routine loadAssetBundle() = 0;
  virtual void UnloadAssetBundle() = 0;

  /// Asks the player whether a request that waits for Wi-Fi may use mobile data. Ends once the request no longer waits:
  /// after "WAIT", that is when Wi-Fi has come.
  static engine::Routine askForMobileData(std::shared_ptr<engine::PackRequest> request,
                                          std::function<void()> declined = {});

 protected:
  std::shared_ptr<engine::PackRequest> bundleRequest;
};
