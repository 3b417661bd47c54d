#pragma once

#include <memory>
#include <string>

#include "engine/component.hpp"

namespace engine {
class AssetPack;
class PackRequest;
}  // namespace engine

/// Fetches one kind of downloadable pack.
class AssetBundleBase : public engine::Component {
 public:
  std::shared_ptr<engine::AssetPack> loadedAssetBundle;
  bool IsDownloadInprogress = false;
  bool bundleLoaded = false;
  std::string bundleName;

  virtual engine::Routine DownloadAssetBundle(std::string bundleName) = 0;
  virtual void UnloadAssetBundle() = 0;

 protected:
  std::shared_ptr<engine::PackRequest> bundleRequest;
};

/// The content of the auction's scene.
class AuctionBundleHandler : public AssetBundleBase {
 public:
  static engine::Ref<AuctionBundleHandler> instance;

  bool bundleAlreadyDownloaded = false;
  bool isRequestCancelled = false;

  void DownLoadBundle();
  engine::Routine DownloadAssetBundle(std::string bundleName) override;
  void CancelRequest();
  void UnloadAssetBundle() override;

 private:
  void wake() override;
};
