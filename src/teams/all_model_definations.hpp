#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/graphics/material.hpp"
#include "engine/graphics/mesh.hpp"
#include "teams/model_key_names.hpp"
#include "teams/player_info.hpp"

/// The personal half of a look: what a cricketer brings himself.
struct ModelDefination {
  engine::MeshPtr tshirtMesh, faceMesh, hairMesh;
  engine::MeshPtr armsMesh, trousersMesh;  // slim, heavy or in between, as the shirt is
  engine::MeshPtr wklegPadsMesh, wkGlovesMesh, legPadsMesh, glovesMesh;
  engine::MaterialPtr skinMat, faceMat, hairMat, sunglassesMat;
};

/// The side's half of a look: shirt, trousers, gloves and shoes; and cap, hat, helmet and pads.
struct JerseyDefinition {
  engine::MaterialPtr jerseyMat;
  engine::MaterialPtr propsMat;

  /// Of no side.
  static std::shared_ptr<JerseyDefinition> neutral();
};

/// Resolves looks once for each player and each kit, and keeps them until they are cleaned up.
class AllModelDefinations : public engine::Component {
 public:
  using LookMap = Kova::Core::Common::PlayerInfo::LookMap;

  static engine::Ref<AllModelDefinations> amd;

  /// The look of a model that is nobody at the moment.
  std::shared_ptr<ModelDefination> neutral();

  /// The first look that is asked for under a key stays until it is deleted.
  std::shared_ptr<ModelDefination> getModelDefination(std::string_view keyName, LookMap& lookConfig, ModelLOD lod,
                                                      std::string_view modeName = {});
  std::shared_ptr<JerseyDefinition> GetJerseyDefinition(std::string_view teamName, std::string_view teamType,
                                                        LookMap& jerseyConfig, ModelLOD lod);
  void DeletePlayerConfig(std::string_view keyName);
  /// Forgets the looks of all players and kits of the registered sides.
  void CleanupConfigList();
  void createAllCaptainsMD() {}

 private:
  void wake() override;

  std::shared_ptr<ModelDefination> deRefrencedDefination;
  std::map<std::string, std::shared_ptr<ModelDefination>, std::less<>> cachedModelDefinations;
  std::map<std::string, std::shared_ptr<JerseyDefinition>, std::less<>> cachedTeamConfig;
};
