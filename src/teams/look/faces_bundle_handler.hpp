#pragma once

#include <string_view>

#include "engine/graphics/mesh.hpp"
#include "engine/graphics/texture.hpp"

/// Finds the faces and hair of players by key. A stock face replaces one that is missing.
struct FacesBundleHandler {
  static constexpr std::string_view StockFace = "StockFace";
  /// Each face has a second pair of textures under its key and this ending: with lines, and hair that turns grey.
  static constexpr std::string_view Older = "_old";
  static constexpr int OlderFrom = 31;  // years

  static engine::MeshPtr GetFaceMesh(std::string_view playerKeyName);
  static engine::MeshPtr GetHairMesh(std::string_view playerKeyName);
  static engine::TexturePtr GetFaceTexture(std::string_view playerKeyName);
  static engine::TexturePtr GetHairTexture(std::string_view playerKeyName);
};
