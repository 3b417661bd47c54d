#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/json.hpp"
#include "engine/single.hpp"
#include "teams/look_dictionaries.hpp"

namespace Kova::Core::Common {

/// One player's look: look strings by part.
struct ModelConfig {
  std::map<std::string, std::string> config;
  std::string country;
};

/// One player's look as a file keeps it.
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

/// Every interchangeable mesh of a cricketer: by part, then by name with its level of detail ("M_01_L0").
struct PlayerMeshesAndTextures {
  MeshDictionary meshesDictionary;
};

/// Owner of the meshes that looks choose from, and of looks that were stored by player.
class ModelCustomizationHandler : public engine::Single<ModelCustomizationHandler> {
 public:
  /// None while the auction room is open.
  static inline std::shared_ptr<PlayerMeshesAndTextures> characterCustomData;

  bool isAllMesheshLoaded = false;
  StringModelConfigDictionary _modelConfigs;
  /// The stored looks, as their file has them.
  Kova::Core::Common::ModelConfigData mcd;
  /// Where stored looks are kept; nowhere until somebody sets it.
  std::string filepath;

  void LoadData();
  void LoadPlayersDataOnLoad() { LoadData(); }
  void DestroyPlayersDataOnLoad();

  /// Remembers one part of a player's look.
  void UpdateConfig(const std::string& objectKey, const std::string& keyname, const std::string& country,
                    const Kova::Core::Common::ModelLookConfig& slot);
  /// Stores what is remembered of him; other parts, and other players, stay as they were stored. False where that
  /// fails.
  bool SavePlayerData(const std::string& keyname);
  void FetchAndUpdateCustomPlayers();

 private:
  void loadAllMeshes();
};
