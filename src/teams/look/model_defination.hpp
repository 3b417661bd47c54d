#pragma once

#include "engine/graphics/material.hpp"
#include "teams/look/look_dictionaries.hpp"
#include "teams/look/model_key_names.hpp"

/// The part of a cricketer's appearance that is his own: body, face and hair, and the cut of his clothes.
struct ModelDefination {
  engine::MeshPtr tshirtMesh, faceMesh, hairMesh;
  engine::MeshPtr armsMesh, trousersMesh;  // of the same width as the shirt
  engine::MeshPtr wklegPadsMesh, wkGlovesMesh, legPadsMesh, glovesMesh;
  engine::MaterialPtr skinMat, faceMat, hairMat, sunglassesMat;
  engine::MaterialPtr shadedFaceMat;  // of the face below a helmet
};

/// The part of a cricketer's appearance that he shares with his side. `jerseyMat` is for shirt and trousers,
/// `leatherMat` for gloves and shoes, `helmetMat` for all that is worn on the head.
struct JerseyDefinition {
  engine::MaterialPtr jerseyMat, leatherMat;
  engine::MaterialPtr helmetMat, padsMat;
};

// These two take over what the look names, and leave the rest of the definition unchanged.

namespace ModelConfigExtensionMethods {
void createModelLookDefinitionFromConfig(ModelDefination& md, StringModelLookConfigDictionary& config, ModelLOD lod);
}
namespace JerseyConfigExtensionMethods {
void createModelJerseyDefinitionFromConfig(JerseyDefinition& jd, StringModelLookConfigDictionary& jerseyConfig,
                                           ModelLOD lod);
}
