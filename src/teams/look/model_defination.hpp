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
};

/// The part of a cricketer's appearance that he shares with his side. `jerseyMat` is for shirt, trousers, gloves and
/// shoes, `propsMat` for cap, hat, helmet and pads.
struct JerseyDefinition {
  engine::MaterialPtr jerseyMat;
  engine::MaterialPtr propsMat;
};

// These two take over what the look names, and leave the rest of the definition unchanged.

namespace ModelConfigExtensionMethods {
void createModelLookDefinitionFromConfig(ModelDefination& md, StringModelLookConfigDictionary& config, ModelLOD lod);
}
namespace JerseyConfigExtensionMethods {
void createModelJerseyDefinitionFromConfig(JerseyDefinition& jd, StringModelLookConfigDictionary& jerseyConfig,
                                           ModelLOD lod);
}
