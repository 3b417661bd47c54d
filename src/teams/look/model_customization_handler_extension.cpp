#include "teams/look/model_customization_handler_extension.hpp"

#include <charconv>
#include <stdexcept>

#include "engine/log.hpp"
#include "engine/text.hpp"
#include "teams/look/faces_bundle_handler.hpp"
#include "teams/look/model_customization_handler.hpp"

namespace ModelCustomizationHandlerExtension {

namespace {

constexpr std::string_view kNone = "XX";

/// A name that is safe as a part of a path, or "XX". Names can come from servers, from other players' devices and from
/// saved matches.
std::string safeName(const std::string& name) {
  if (name.find_first_of("/\\") == std::string::npos && name.find("..") == std::string::npos) return name;
  engine::logWarning("A look names '" + name + "'");
  return std::string(kNone);
}

/// Finds an asset of a face. It is stored under its name without the kind ("M_", "T_"). Null, and `complaint` in the
/// log, where there is none.
template <class Asset>
Asset fromFaces(Asset (*get)(std::string_view), std::string_view name, std::string_view complaint) {
  Asset found = name.size() < 2 ? nullptr : get(name.substr(2));
  if (!found) engine::logError(std::string(complaint) + "'" + std::string(name) + "' names none");
  return found;
}

std::string_view nameOf(ModelLOD lod) { return lod == ModelLOD::_L0 ? "_L0" : "_L1"; }

engine::Color colorOr(std::string_view hex, engine::Color otherwise) {
  return hex == kNone ? otherwise : GetColor(hex);
}

void showDecal(engine::Material& material, const ModelLookConfig& slot, engine::Color unnamed) {
  if (slot.enableSecondTexture) material.set("_DecalColor", colorOr(slot.secondTexColor, unnamed));
  material.set("_ShowDecal", slot.enableSecondTexture ? 1.0f : 0.0f);
}

engine::MeshPtr fromHolder(std::string_view part, const std::string& meshName, ModelLOD lod) {
  const auto& holder = ModelCustomizationHandler::characterCustomData;
  if (holder) {
    const StringMeshDictionary& meshes = holder->meshesDictionary[std::string(part)];
    const auto named = meshes.find(meshName + std::string(nameOf(lod)));
    if (named != meshes.end() && named->second) return named->second;
  }
  engine::logError("KEY IS NOT FOUND" + meshName + " IN " + std::string(part) + "exception " +
                   (holder ? "no such mesh" : "no meshes are loaded"));
  return nullptr;
}

/// Sets the texture that a look names. Only faces, hair and jerseys have a choice. Where there is no such jersey, the
/// cloth stays plain.
void showTexture(engine::Material& material, std::string_view part, const std::string& name) {
  const bool isFace = part == ModelKeyNames::Face, isJersey = part == ModelKeyNames::Jersey;
  if (!isFace && !isJersey && part != ModelKeyNames::Hair) return;
  if (name != kNone && isJersey)
    return material.set("_BaseMap", engine::findTexture("PlayerCustomization/Dress/jersey/" + name + "/hs"));
  const auto get = isFace ? FacesBundleHandler::GetFaceTexture : FacesBundleHandler::GetHairTexture;
  const auto texture = name == kNone ? material.texture("_MainTex")
                                     : fromFaces(get, name, "Error in fetching texture or bump map of face ");
  if (texture) material.set("_BaseMap", texture);
}

}  // namespace

ModelLookConfig Convert2ModelLookConfig(std::string_view look) {
  const auto fields = engine::text::split(look, ",");
  if (fields.size() < 7) return {"XX", "XX", "XX", "XX", "XX", false, false, false};
  const auto isSet = [&](std::size_t i) { return fields[i] == "T" || fields[i] == "t"; };
  return {
      safeName(fields[0]), safeName(fields[1]), safeName(fields[2]), fields[3], fields[4], isSet(5), isSet(6), false};
}

std::string ToStringHash(const ModelLookConfig& slot) {
  const auto flag = [](bool on) { return on ? "T" : "F"; };
  return engine::text::join(
      {slot.meshName, slot.mainTexName, slot.secondTexName, slot.mainTexColor, slot.secondTexColor,
       flag(slot.enableSecondTexture), flag(slot.enableMesh), flag(slot.isNormalEnabled)},
      ",");
}

engine::MeshPtr SetMeshFromConfig(engine::MeshPtr mesh, std::string_view part, const ModelLookConfig& slot,
                                  ModelLOD lod) {
  if (!slot.enableMesh || safeName(slot.meshName) == kNone) return mesh;
  const bool isFace = part == ModelKeyNames::Face;
  const auto get = isFace ? FacesBundleHandler::GetFaceMesh : FacesBundleHandler::GetHairMesh;
  const auto found = isFace || part == ModelKeyNames::Hair
                         ? fromFaces(get, slot.meshName, "Exception in fetching face mesh ")
                         : fromHolder(part, slot.meshName, lod);
  return found ? found : mesh;
}

engine::MaterialPtr SetMaterialFromConfig(const engine::MaterialPtr& material, std::string_view part,
                                          ModelLookConfig& slot, ModelLOD /*lod*/, bool changeOnlyLod) {
  const engine::MaterialPtr dressed = changeOnlyLod ? material : engine::ownCopy(*material);
  if (part == ModelKeyNames::Body) {
    slot.isNormalEnabled = true;
    slot.enableSecondTexture = false;
  }
  if (slot.enableMesh) {
    showTexture(*dressed, part, safeName(slot.mainTexName));
    if (part != ModelKeyNames::Hair) dressed->set("_BaseColor", colorOr(slot.mainTexColor, engine::Color(1)));
  }
  showDecal(*dressed, slot, {0, 5, 0, 1});
  return dressed;
}

engine::MaterialPtr SetColorFromConfig(const engine::MaterialPtr& material, std::string_view /*part*/,
                                       const ModelLookConfig& slot) {
  const engine::MaterialPtr dressed = engine::ownCopy(*material);
  if (!slot.enableMesh) return dressed;
  dressed->set("_MainTexColor", colorOr(slot.mainTexColor, engine::Color(1)));
  showDecal(*dressed, slot, engine::Color(1));
  return dressed;
}

engine::Color GetColor(std::string_view hex) {
  try {
    if (hex.size() < 6 || hex.size() == 7) return engine::Color(1);
    const auto part = [&](std::size_t at) { return HexToFloatNormalized(hex.substr(at, 2)); };
    return {part(0), part(2), part(4), hex.size() < 8 ? 1.0f : part(6)};
  } catch (const std::invalid_argument&) {
    return engine::Color(1);
  }
}

std::string GetString(engine::Color color) { return GetHexColorString(color.r, color.g, color.b, color.a); }

std::string GetHexColorString(float r, float g, float b, float a) {
  return FloatNormalizedtoHex(r) + FloatNormalizedtoHex(g) + FloatNormalizedtoHex(b) + FloatNormalizedtoHex(a);
}

std::string FloatNormalizedtoHex(float value) { return DecToHex(engine::text::rounded(value * 255.0f)); }

std::string DecToHex(int value) {
  char digits[16];
  const auto end = std::to_chars(digits, digits + sizeof digits, static_cast<unsigned>(value), 16).ptr;
  const std::string text = engine::text::upper({digits, end});
  return text.size() < 2 ? "0" + text : text;
}

int HexToDec(std::string_view hex) {
  unsigned value = 0;  // unsigned, so that a minus sign is refused
  const char* const end = hex.data() + hex.size();
  const auto [stopped, error] = std::from_chars(hex.data(), end, value, 16);
  if (error != std::errc() || stopped != end) throw std::invalid_argument("no hexadecimal number");
  return static_cast<int>(value);
}

float HexToFloatNormalized(std::string_view hex) { return static_cast<float>(HexToDec(hex)) / 255.0f; }

}  // namespace ModelCustomizationHandlerExtension
