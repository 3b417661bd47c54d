#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/json.hpp"
#include "engine/single.hpp"
#include "teams/look/look_dictionaries.hpp"

namespace Kova::Core::Common {

/// One player's look as look strings, by part.
struct ModelConfig {
  std::map<std::string, std::string> config;
  std::string country;
};

/// One player's look in the form of its file.
struct PlayerLook {
  static constexpr const char* DEF = "XX,XX,XX,XX,XX,F,F";

  std::string keyname;
  std::string hair = DEF;
  std::string beard = DEF;
  std::string eyebrows = DEF;
  std::string eyes = DEF;
  std::string face = DEF;
  std::string body = DEF;
  std::string tshirt = DEF;
  std::string lower = DEF;
  std::string cap = DEF;
  std::string sunglasses = DEF;
  std::string helmet = DEF;
  std::string legpads = DEF;
  std::string country;
  FIELDS(keyname, hair, beard, eyebrows, eyes, face, body, tshirt, lower, cap, sunglasses, helmet, legpads, country)
};

struct ModelConfigData {
  std::vector<PlayerLook> playerLooksconfigs;
  FIELDS(playerLooksconfigs)
};

}  // namespace Kova::Core::Common

/// All exchangeable meshes of cricketers: by part, then by name with the level of detail, such as "M_01_L0".
struct PlayerMeshesAndTextures {
  MeshDictionary meshesDictionary;
};

/// Holds the meshes that looks can choose, and the looks that are stored for players.
class ModelCustomizationHandler : public engine::Single<ModelCustomizationHandler> {
 public:
  /// The meshes; null while the auction room is open.
  static inline std::shared_ptr<PlayerMeshesAndTextures> characterCustomData;

  bool isAllMesheshLoaded = false;
  StringModelConfigDictionary _modelConfigs;
  /// The stored looks, in the form of their file.
  Kova::Core::Common::ModelConfigData mcd;
  /// The path of the file for the looks. While it is empty, nothing is stored.
  std::string filepath;

  void LoadData();
  void LoadPlayersDataOnLoad() { LoadData(); }
  void DestroyPlayersDataOnLoad();

  /// Changes one part of a player's look, in memory only.
  void UpdateConfig(const std::string& objectKey, const std::string& keyname, const std::string& country,
                    const Kova::Core::Common::ModelLookConfig& slot);
  /// Stores the parts of a player's look that were changed in memory. Other parts and other players stay as they were
  /// stored. Returns false where that fails.
  bool SavePlayerData(const std::string& keyname);
  void FetchAndUpdateCustomPlayers();

 private:
  void loadAllMeshes();
};
