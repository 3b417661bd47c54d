#include "teams/look/head.hpp"

#include "engine/animation/face.hpp"
#include "teams/look/faces_bundle_handler.hpp"
#include "teams/look/model_customization_handler_extension.hpp"

Head::Head(engine::Object& figure)
    : face_(figure.add<engine::SkinnedRenderer>()), hair_(figure.add<engine::SkinnedRenderer>()) {}

void Head::wear(std::string_view man, std::string_view skin) {
  if (auto* alive = face_.object.get<engine::Face>()) alive->belongTo(man);
  face_.mesh = FacesBundleHandler::GetFaceMesh(man);
  hair_.mesh = FacesBundleHandler::GetHairMesh(man);
  const std::string paint = std::string(man).append(FacesBundleHandler::Older);
  const auto bare = engine::ownCopy(*engine::findMaterial("cricketer_face"));
  bare->set("_BaseColor", ModelCustomizationHandlerExtension::GetColor(skin));
  bare->set("_BaseMap", FacesBundleHandler::GetFaceTexture(paint));
  face_.setMaterial(bare);
  const auto strands = engine::ownCopy(*engine::findMaterial("cricketer_hair"));
  strands->set("_BaseMap", FacesBundleHandler::GetHairTexture(paint));
  hair_.setMaterial(strands);
}

void Head::wearHat(bool on) {
  hair_.setEnabled(!on);
  face_.material()->set("_InShade", on ? 0.3f : 0.0f);
}
