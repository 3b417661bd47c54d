#include "teams/look/faces_bundle_handler.hpp"

#include <fmt/format.h>

namespace {

/// The asset of a face, or of the stock face where there is none.
template <class Find>
auto find(std::string_view face, std::string_view kind, std::string_view ending, Find findByName) {
  const auto named = [&](std::string_view key) {
    return findByName(fmt::format("Faces/{0}/{1}{0}{2}", key, kind, ending));
  };
  auto found = named(face);
  return found ? found : named(FacesBundleHandler::StockFace);
}

}  // namespace

engine::MeshPtr FacesBundleHandler::GetFaceMesh(std::string_view key) { return find(key, "M_", "", engine::findMesh); }
engine::MeshPtr FacesBundleHandler::GetHairMesh(std::string_view key) {
  return find(key, "M_", "_hair", engine::findMesh);
}
engine::TexturePtr FacesBundleHandler::GetFaceTexture(std::string_view key) {
  return find(key, "T_F_", "", engine::findTexture);
}
engine::TexturePtr FacesBundleHandler::GetHairTexture(std::string_view key) {
  return find(key, "T_H_", "", engine::findTexture);
}
