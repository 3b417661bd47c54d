#pragma once

#include <string>

#include "core/asset_bundle_base.hpp"
#include "engine/single.hpp"

/// Downloads the content of the auction's scene.
class AuctionBundleHandler : public engine::Single<AuctionBundleHandler, AssetBundleBase> {
 public:
  bool bundleAlreadyDownloaded = false;
  bool isRequestCancelled = false;

  void DownLoadBundle();
  engine::Routine DownloadAssetBundle(std::string bundleName) override;
  void CancelRequest();
  /// Loads nothing: `LoadAuctionAssetBundle` does, when the scene opens.
  engine::Routine loadAssetBundle() override;
  void UnloadAssetBundle() override;

 private:
  void wake() override;
  void downloadFailed(bool wasThere);
  void downloadCompleted(bool wasThere);
};
