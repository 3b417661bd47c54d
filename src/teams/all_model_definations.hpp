#pragma once

#include <memory>
#include <string_view>

#include "engine/single.hpp"
#include "teams/model_defination.hpp"

/// Resolves looks once for each player and each kit, and keeps them until they are cleaned up.
class AllModelDefinations : public engine::Single<AllModelDefinations> {
 public:
  using LookMap = StringModelLookConfigDictionary;

  static inline engine::Ref<AllModelDefinations>& amd = instance;

  /// What a cricketer wears whose look names nothing, and who has no side.
  static ModelDefination customizedMD();
  static JerseyDefinition customizedJD();
  /// The look of a model that is nobody at the moment.
  std::shared_ptr<ModelDefination> deRefrencedDefination();

  /// The first look that is asked for under a key stays until it is deleted.
  std::shared_ptr<ModelDefination> getModelDefination(std::string_view keyName, LookMap& lookConfig, ModelLOD lod,
                                                      std::string_view modeName = {});
  std::shared_ptr<JerseyDefinition> GetJerseyDefinition(std::string_view teamName, std::string_view teamType,
                                                        LookMap& jerseyConfig, ModelLOD lod);
  void DeletePlayerConfig(std::string_view keyName);
  /// Forgets the looks of all players and kits of the registered sides.
  void CleanupConfigList();

  // Without effect: definitions are made when they are asked for, and go with their last wearer.
  void createAllCaptainsMD() {}
  void deRefrenceAllDefinations() {}

 private:
  void wake() override;

  std::shared_ptr<ModelDefination> neutral_;
  StringModelDefinitionDictionary cachedModelDefinations;
  StringJerseyDefinitionDictionary cachedTeamConfig;
};
