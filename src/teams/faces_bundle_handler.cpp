#include "teams/faces_bundle_handler.hpp"

namespace {

constexpr std::string_view kStockFace = "StockFace";

/// The asset of a face, or that of the stock face.
template <class Find>
auto find(std::string_view face, std::string_view kind, Find findByName) {
  const auto named = [&](std::string_view key) {
    return findByName("faces/" + std::string(key) + "/" + std::string(kind));
  };
  auto found = named(face);
  return found ? found : named(kStockFace);
}

}  // namespace

engine::MeshPtr FacesBundleHandler::GetFaceMesh(std::string_view key) { return find(key, "face", engine::findMesh); }
engine::MeshPtr FacesBundleHandler::GetHairMesh(std::string_view key) { return find(key, "hair", engine::findMesh); }
engine::TexturePtr FacesBundleHandler::GetFaceTexture(std::string_view key) {
  return find(key, "face", engine::findTexture);
}
engine::TexturePtr FacesBundleHandler::GetHairTexture(std::string_view key) {
  return find(key, "hair", engine::findTexture);
}
