#pragma once

#include "engine/graphics/material.hpp"
#include "teams/look_dictionaries.hpp"
#include "teams/model_key_names.hpp"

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
};

// Both put on what the look names, and leave the rest of the definition as it is.

namespace ModelConfigExtensionMethods {
void createModelLookDefinitionFromConfig(ModelDefination& md, StringModelLookConfigDictionary& config, ModelLOD lod);
}
namespace JerseyConfigExtensionMethods {
void createModelJerseyDefinitionFromConfig(JerseyDefinition& jd, StringModelLookConfigDictionary& jerseyConfig,
                                           ModelLOD lod);
}
