#include "teams/model_customization_handler_extension.hpp"

#include <charconv>
#include <stdexcept>

#include "engine/log.hpp"
#include "engine/text.hpp"
#include "teams/faces_bundle_handler.hpp"
#include "teams/model_customization_handler.hpp"

namespace ModelCustomizationHandlerExtension {

namespace {

constexpr std::string_view kNone = "XX";

/// Names may come from a server and become parts of paths.
bool isSafeName(std::string_view name) {
  return name.find_first_of("/\\") == std::string_view::npos && name.find("..") == std::string_view::npos;
}

std::string safeName(std::string name) {
  if (isSafeName(name)) return name;
  engine::logWarning("A look names '" + name + "'");
  return std::string(kNone);
}

/// Face assets are stored under the name without its kind ("M_", "T_").
std::string_view faceKey(std::string_view name) { return name.substr(std::min<std::size_t>(2, name.size())); }

std::string_view nameOf(ModelLOD lod) { return lod == ModelLOD::_L0 ? "_L0" : "_L1"; }

engine::Color colorOr(std::string_view hex, engine::Color otherwise) {
  return hex == kNone ? otherwise : GetColor(hex);
}

void showDecal(engine::Material& material, const ModelLookConfig& slot, engine::Color unnamed) {
  if (slot.enableSecondTexture) material.set("_DecalColor", colorOr(slot.secondTexColor, unnamed));
  material.set("_ShowDecal", slot.enableSecondTexture ? 1.0f : 0.0f);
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
  if (!slot.enableMesh || slot.meshName == kNone) return mesh;
  engine::MeshPtr found;
  if (part == ModelKeyNames::Face) {
    found = FacesBundleHandler::GetFaceMesh(faceKey(slot.meshName));
  } else if (part == ModelKeyNames::Hair) {
    found = FacesBundleHandler::GetHairMesh(faceKey(slot.meshName));
  } else if (const auto& holder = ModelCustomizationHandler::characterCustomData) {
    const auto meshes = holder->meshesDictionary.find(part);
    if (meshes != holder->meshesDictionary.end()) {
      const auto named = meshes->second.find(slot.meshName + std::string(nameOf(lod)));
      if (named != meshes->second.end()) found = named->second;
    }
  }
  if (found) return found;
  engine::logError("KEY IS NOT FOUND" + slot.meshName + " IN " + std::string(part));
  return mesh;
}

engine::MaterialPtr SetMaterialFromConfig(const engine::MaterialPtr& material, std::string_view part,
                                          ModelLookConfig& slot, ModelLOD /*lod*/, bool changeOnlyLod) {
  const engine::MaterialPtr dressed = changeOnlyLod ? material : engine::ownCopy(*material);
  if (part == ModelKeyNames::Body) {
    slot.isNormalEnabled = true;
    slot.enableSecondTexture = false;
  }
  if (slot.enableMesh) {
    const bool isFace = part == ModelKeyNames::Face, isHair = part == ModelKeyNames::Hair;
    const bool isJersey = part == ModelKeyNames::Jersey;
    const std::string_view name = slot.mainTexName;
    if ((isFace || isHair) && name != kNone) {
      const auto texture = isFace ? FacesBundleHandler::GetFaceTexture(faceKey(name))
                                  : FacesBundleHandler::GetHairTexture(faceKey(name));
      if (texture)
        dressed->set("_BaseMap", texture);
      else
        engine::logError("Error in fetching texture or bump map of face " + std::string(name));
    } else if (isJersey && name != kNone) {
      dressed->set("_BaseMap", engine::findTexture("PlayerCustomization/Dress/jersey/" + std::string(name) + "/hs"));
    } else if (const auto own = material->texture("_MainTex"); own && (isFace || isHair || isJersey)) {
      dressed->set("_BaseMap", own);
    }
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
  unsigned value = 0;  // takes no sign
  const char* const end = hex.data() + hex.size();
  const auto [stopped, error] = std::from_chars(hex.data(), end, value, 16);
  if (error != std::errc() || stopped != end) throw std::invalid_argument("no hexadecimal number");
  return static_cast<int>(value);
}

float HexToFloatNormalized(std::string_view hex) { return static_cast<float>(HexToDec(hex)) / 255.0f; }

}  // namespace ModelCustomizationHandlerExtension
