#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/mesh.hpp"
#include "engine/json.hpp"
#include "teams/model_look_config.hpp"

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
  std::map<std::string, std::map<std::string, engine::MeshPtr, std::less<>>, std::less<>> meshesDictionary;
};

/// Owner of the meshes that looks choose from, and of looks that were stored by player.
class ModelCustomizationHandler : public engine::Component {
 public:
  static engine::Ref<ModelCustomizationHandler> instance;
  /// None while the auction room is open.
  static inline std::shared_ptr<PlayerMeshesAndTextures> characterCustomData;

  bool isAllMesheshLoaded = false;
  std::map<std::string, Kova::Core::Common::ModelConfig> _modelConfigs;
  Kova::Core::Common::ModelConfigData mcd;
  /// Where stored looks are kept; nowhere until somebody sets it.
  std::string filepath;

  void LoadData();
  void LoadPlayersDataOnLoad() { LoadData(); }
  void DestroyPlayersDataOnLoad();
  void UpdateConfig(const std::string& objectKey, const std::string& keyname, const std::string& country,
                    const Kova::Core::Common::ModelLookConfig& slot);
  void FetchAndUpdateCustomPlayers();

 private:
  void wake() override;
};
