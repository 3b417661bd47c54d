#pragma once

#include <string_view>

#include "engine/graphics/mesh.hpp"
#include "engine/graphics/texture.hpp"

/// Finds the faces and hair of players by key. A stock face replaces one that is missing.
struct FacesBundleHandler {
  static constexpr std::string_view StockFace = "StockFace";

  static engine::MeshPtr GetFaceMesh(std::string_view playerKeyName);
  static engine::MeshPtr GetHairMesh(std::string_view playerKeyName);
  static engine::TexturePtr GetFaceTexture(std::string_view playerKeyName);
  static engine::TexturePtr GetHairTexture(std::string_view playerKeyName);
};
