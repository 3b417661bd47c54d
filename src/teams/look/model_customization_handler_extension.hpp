#pragma once

#include <string>
#include <string_view>

#include "engine/graphics/material.hpp"
#include "engine/graphics/mesh.hpp"
#include "teams/look/model_key_names.hpp"
#include "teams/look/model_look_config.hpp"

/// Reads and writes look strings, and applies a look slot to a mesh or a material.
///
/// A look string is "mesh,texture,second texture,colour,second colour,show second,show mesh": "XX" names nothing,
/// colours are RRGGBB or RRGGBBAA, and the last two are "T" or "F".
namespace ModelCustomizationHandlerExtension {

using Kova::Core::Common::ModelLookConfig;

/// Reads a look string. Where it has fewer than seven fields, the result is empty.
ModelLookConfig Convert2ModelLookConfig(std::string_view look);
std::string ToStringHash(const ModelLookConfig& slot);

/// The mesh to show for this part: the slot's, or the given one where it names none.
engine::MeshPtr SetMeshFromConfig(engine::MeshPtr mesh, std::string_view part, const ModelLookConfig& slot,
                                  ModelLOD lod);
/// The material to show: a copy that wears the slot's texture and colours, or the given one itself with
/// `changeOnlyLod`. The part "body" marks the slot as skin.
engine::MaterialPtr SetMaterialFromConfig(const engine::MaterialPtr& material, std::string_view part,
                                          ModelLookConfig& slot, ModelLOD lod, bool changeOnlyLod);
engine::MaterialPtr SetColorFromConfig(const engine::MaterialPtr& material, std::string_view part,
                                       const ModelLookConfig& slot);

/// Reads a colour; white where the text is none.
engine::Color GetColor(std::string_view hex);
/// Writes a colour as "RRGGBBAA".
std::string GetString(engine::Color color);
std::string GetHexColorString(float r, float g, float b, float a);
std::string FloatNormalizedtoHex(float value);
/// The number in upper-case hexadecimal digits, at least two.
std::string DecToHex(int value);
/// Reads a hexadecimal number. Throws `std::invalid_argument` where a character is no such digit.
int HexToDec(std::string_view hex);
float HexToFloatNormalized(std::string_view hex);

}  // namespace ModelCustomizationHandlerExtension
