#include "teams/look/model_defination.hpp"

#include "teams/look/model_customization_handler_extension.hpp"

using namespace ModelCustomizationHandlerExtension;

namespace {

/// The arms or trousers that fit a shirt. Shirts 02 and 06 are for slim men, 03 and 07 for heavy ones.
engine::MeshPtr bodyPart(const std::string& part, const std::string& shirt) {
  const bool isSlim = shirt == "M_02" || shirt == "M_06", isHeavy = shirt == "M_03" || shirt == "M_07";
  return engine::findMesh("body/" + part + (isSlim ? "_slim" : isHeavy ? "_heavy" : ""));
}

}  // namespace

void ModelConfigExtensionMethods::createModelLookDefinitionFromConfig(ModelDefination& md,
                                                                      StringModelLookConfigDictionary& config,
                                                                      ModelLOD lod) {
  auto& face = config[ModelKeyNames::Face];  // a face also decides the hair
  md.skinMat = SetMaterialFromConfig(md.skinMat, ModelKeyNames::Body, config[ModelKeyNames::arms], lod, false);
  md.faceMesh = SetMeshFromConfig(md.faceMesh, ModelKeyNames::Face, face, lod);
  for (auto* skin : {&md.faceMat, &md.shadedFaceMat})
    *skin = SetMaterialFromConfig(*skin, ModelKeyNames::Face, face, lod, false);
  md.hairMesh = SetMeshFromConfig(md.hairMesh, ModelKeyNames::Hair, face, lod);
  md.hairMat = SetMaterialFromConfig(md.hairMat, ModelKeyNames::Hair, face, lod, false);
  const auto& shirt = config[ModelKeyNames::Tshirt];
  md.tshirtMesh = SetMeshFromConfig(md.tshirtMesh, ModelKeyNames::Tshirt, shirt, ModelLOD::_L0);
  md.armsMesh = bodyPart("arms", shirt.meshName);
  md.trousersMesh = bodyPart("trousers", shirt.meshName);
}

void JerseyConfigExtensionMethods::createModelJerseyDefinitionFromConfig(JerseyDefinition& jd,
                                                                         StringModelLookConfigDictionary& jerseyConfig,
                                                                         ModelLOD lod) {
  const auto dress = [&](engine::MaterialPtr& material, const char* part) {
    material = SetMaterialFromConfig(material, part, jerseyConfig[part], lod, false);
  };
  for (auto* kit : {&jd.jerseyMat, &jd.leatherMat}) dress(*kit, ModelKeyNames::Jersey);
  for (auto* gear : {&jd.helmetMat, &jd.padsMat}) dress(*gear, ModelKeyNames::Props);
  jd.helmetMat->set("_ShowDecal", 0.0f);  // only pads have one
}
