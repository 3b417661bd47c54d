#include "match/umpire_kit.hpp"

#include "engine/animation/animator.hpp"
#include "match/in_play.hpp"
#include "teams/faces_bundle_handler.hpp"
#include "teams/model_customization_handler_extension.hpp"

ENGINE_COMPONENT(UmpireKit)

void UmpireKit::configure(const engine::Attributes& attributes) {
  if (const auto named = attributes("face"); !named.empty()) face = named;
  if (const auto colour = attributes("skin"); !colour.empty()) skin = colour;
}

engine::SkinnedRenderer& UmpireKit::part(const std::string& mesh) {
  return object.getBelow<engine::Animator>()->object.add<engine::SkinnedRenderer>(engine::findMesh(mesh), nullptr);
}

void UmpireKit::wake() {
  const engine::Color colour = ModelCustomizationHandlerExtension::GetColor(skin);
  const auto bare = [&](const char* material) {
    const auto made = engine::ownCopy(*engine::findMaterial(material));
    made->set("_BaseColor", colour);
    return made;
  };
  const auto head = bare("cricketer_face"), limbs = bare("cricketer_skin");
  head->set("_BaseMap", FacesBundleHandler::GetFaceTexture(face));
  part("Faces/" + face + "/M_" + face).setMaterial(head);
  part("body/neck").setMaterial(head);
  for (const char* mesh : {"body/arms", "body/umpireHands"}) part(mesh).setMaterial(limbs);
  shirt = &part("shirts/M_01_L0");
  trousers = &part("body/trousers");
  shoes = &part("body/shoes");
  hat = &part("props/hat");
  wear(End::bowlers);
}

void UmpireKit::wear(End end) {
  const bool test = isTestMatch();
  const std::string name = std::string(end == End::bowlers ? "UMP_A" : "UMP_B") + (test ? "_COAT" : "");
  const auto cloth = engine::ownCopy(*engine::findMaterial("cricketer_kit"));
  cloth->set("_BaseMap", engine::findTexture("PlayerCustomization/Dress/jersey/" + name + "/hs"));
  for (auto* worn : {shirt, trousers, shoes}) worn->setMaterial(cloth);
  const auto felt = engine::ownCopy(*engine::findMaterial("cricketer_props"));
  felt->set("_BaseColor", test ? engine::vec4(0.93f, 0.92f, 0.88f, 1) : engine::vec4(0.07f, 0.09f, 0.16f, 1));
  hat->setMaterial(felt);
}
