#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/single.hpp"

struct StadiumInfo;
class StadiumItem;
namespace engine {
class AssetPack;
}

/// The name of an object's template, for `engine::build`. Empty if there is none.
using ObjectTemplate = std::string;

/// Downloads and loads the packs of the stadiums that do not come with the game. A stadium's template has the stadium's
/// id as its name.
class StadiumAssetBundlesHandling : public engine::Single<StadiumAssetBundlesHandling> {
 public:
  using Stadium = std::shared_ptr<StadiumInfo>;

  static bool isBuiltIn(std::string_view stadiumId);

  /// Notes which packs are on the device, and loads them.
  void SetupStadiumsOnMenuLoad();
  void loadAssetBundles(StadiumItem& tile);
  void loadAssetBundlesFromCache(const Stadium& stadium);
  bool isBundleAvailableInCache(std::string_view id) const;
  void setBundleAvailabilityInCache(std::string_view id, int value);
  void CallBackObBundleDownload(const Stadium& stadium, StadiumItem* tile);
  void SetBundleAVailabiltyOnCompletedDownload(std::string_view id, std::string_view stadiumName);
  static void HideProgressBarWhenDownloadCompleted(StadiumItem* tile);
  static void MakeDownloadCompleted(const Stadium& stadium);
  bool IsAnyDownloadInProgress() const;
  /// Returns the template of the match's stadium, or of a built-in one if that is not on the device.
  ObjectTemplate GetStadiumForGame(const std::string& id);
  /// Returns the stadium that stands in for a missing one.
  static ObjectTemplate LoadandGetMumbaiPrefab();
  /// Returns a named template of a stadium's pack, or none for the built-in stadiums.
  ObjectTemplate GetFromBundle(const std::string& stadiumid, std::string_view assetid) const;
  void ClearCache();
  /// Unloads every pack.
  void DestroyInstance();

 private:
  void start() override;
  engine::Routine DownloadBundle(engine::Ref<StadiumItem> tile);
  engine::Routine LoadFromCache(Stadium stadium);
  static void alertFailure(const engine::Ref<StadiumItem>& tile, const std::string& error);

  std::map<std::string, std::shared_ptr<engine::AssetPack>> stadiumBundles;
};
